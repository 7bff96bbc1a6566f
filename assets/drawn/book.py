#!/usr/bin/env python3
"""Draws the book with which Tamlings are captured: open, and closed"""
from effects import save

# the leather in two shades; the pages below, the upper two, their shadow at the fold, and the fold
COVER = '''<path fill="#4A2C1E" d="M3 22L60 12L73.5 20L87 12L144 22V76L84 80L73.5 87L63 80L3 76Z"/>
<path fill="#A87045" d="M7 25L60 16L73.5 24L87 16L140 25V72L84 76L73.5 83L63 76L7 72Z"/>
<path fill="#E2C48E" d="M12 24C32 14 58 12 73.5 24C89 12 115 14 135 24V69C115 62 90 64 73.5 76C57 64 32 62 12 69Z"/>
<path fill="#FFF6DE" d="M12 20C32 10 58 8 73.5 20C89 8 115 10 135 20V65C115 57 90 59 73.5 71C57 59 32 57 12 65Z"/>
<path fill="#EFDDB4" d="M73.5 20C70 17.2 67 15.2 63.6 13.8V62.4C67 64.6 70 67.4 73.5 71C77 67.4 80 64.6 83.4 62.4V13.8C80 15.2 77 17.2 73.5 20Z"/>
<path fill="#D2B88A" d="M73.5 20L71 18.2V68.4L73.5 71L76 68.4V18.2Z"/>
'''
# a blue and a pink picture, lines of text, golden corners
CONTENT = '''<path fill="#7FD3F2" d="M20 25L40 21V39L20 43Z"/><path fill="#FF9CBE" d="M107 21L127 25V43L107 39Z"/>
<path fill="#D2B88A" d="M20 49L48 43V46L20 52ZM20 55L44 50V53L20 58ZM127 49L99 43V46L127 52ZM127 55L103 50V53L127 58Z"/>
<path fill="#FFC734" d="M3 22L14 20V28L3 30ZM144 22L133 20V28L144 30ZM3 76V67L14 67V76ZM144 76V67L133 67V76Z"/>
'''
# the back, the pages seen from below, the front with its light field
CLOSED = '''<path fill="#0F4E56" d="M6 10C6 5 10 2 15 2H66C71 2 74 5 74 10V74C74 79 71 82 66 82H15C10 82 6 79 6 74Z"/>
<path fill="#FFF6DE" d="M10 66H71V78H14C10 78 8 75 8 72C8 69 9 67 10 66Z"/><path fill="#D9C39A" d="M12 70H71V72H12ZM12 75H71V77H13Z"/>
<path fill="#1F8E96" d="M6 10C6 5 10 2 15 2H66C71 2 74 5 74 10V62C74 66 71 67 66 67H14C9 67 6 70 6 74Z"/>
<path fill="#37B8B2" d="M14 6H66C69 6 70.6 7.6 70.6 10V60C70.6 62.4 69 63.6 66 63.6H14Z"/>
'''
# two golden corners, a golden disc with a paw, a shine, the ribbon
SIGN = '''<path fill="#FFC734" d="M74 14V8C74 4 71 2 67 2H60L74 14ZM74 54V62C74 65 71 67 67 67H60Z"/>
<circle cx="42" cy="35" r="20" fill="#E8922A"/><circle cx="42" cy="34" r="18.4" fill="#FFC734"/>
<path fill="#FFF6DE" d="M42 33C47 33 51 38 51 42C51 45.6 47.6 45 42 45C36.4 45 33 45.6 33 42C33 38 37 33 42 33ZM29.6 33a3.2 4.2 0 1 0 6.4 0a3.2 4.2 0 1 0 -6.4 0ZM35.2 26.6a3.2 4.4 0 1 0 6.4 0a3.2 4.4 0 1 0 -6.4 0ZM42.6 26.6a3.2 4.4 0 1 0 6.4 0a3.2 4.4 0 1 0 -6.4 0ZM48 33a3.2 4.2 0 1 0 6.4 0a3.2 4.2 0 1 0 -6.4 0Z"/>
<path fill="#8FEFE0" d="M18 10H40V13H21V30H18Z"/><path fill="#E5484D" d="M22 67H32V84L27 79L22 84Z"/>
'''

if __name__ == '__main__':
    save('action_capture/OpenBookSheet', 147, 89, COVER + CONTENT)
    save('action_capture/ClosedBookSheet', 77, 85, CLOSED + SIGN)
