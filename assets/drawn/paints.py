"""Paints, materials and ready forms of the things in the world, and of items"""
from draw import linear

# light, base, shade and, for some, the deepest shade
PAINT = {
    'leaf': '#A6E468 #62BC4C #3C9447 #2F7F44',
    'leafB': '#6CC052 #43A049 #2C7C45 #256E41',
    'needle': '#7CD08A #3FA371 #2A7C62 #226A58',
    'wood': '#C9935F #9C673F #6E452F',
    'plank': '#F2D2A2 #D3A06C #A87048',
    'stone': '#E4EDF0 #B3C4CE #8398A8 #71869A',
    'gold': '#FFF0A8 #FFC734 #E8922A',
    'red': '#FF9C8E #F2504E #B92C42',
    'blue': '#8FD8FF #3FA0E6 #2A70BE',
    'teal': '#8FEFE0 #2FB8B4 #1F8692',
    'violet': '#DDB8FF #A06CE0 #6E44AE',
    'pink': '#FFD3E2 #FF8FB4 #D2588A',
    'green': '#B9E87A #6DBB48 #418F42',
    'orange': '#FFC98A #FF9636 #D0662A',
    'white': '#FFFFFF #F2F6F4 #C4D2D8',
    'cream': '#FFFBEA #FFF1CF #DDBF92',
    'iron': '#9AA6BC #66728C #454F6A',
    'dark': '#6E7690 #4A5070 #343A58',
    'gem': '#C9FFF4 #4FDCCB #2398A4',
    'cap': '#FF9478 #EE5A4C #C23C44',
    'cloth': '#FFFFFF #FFF3DC #E2C8A0',
    'clay': '#F2A878 #D2744A #A24F38',
    'cave': '#A79CC4 #7A6EA0 #564C7C #4A4170',
    'water': '#C6F1FF #4DB8EA #2A8CCB',
}

# a light that glows from its middle
LAMP = (
    ' <radialGradient id="lamp"><stop offset="0" stop-color="#FFFDF0"/>'
    '<stop offset="1" stop-color="#FFD25A"/></radialGradient>\n'
)
FLAT = {  # paints that change along a straight line
    'wallL': linear('wallL', (0, '#E8CFA4'), (0.2, '#FFF1CF'), (1, '#FBE2B4')),
    'wallR': linear('wallR', (0, '#D9B98C'), (1, '#CFA87A')),
    'glass': linear('glass', (0.45, '#B9F0FF'), (0.47, '#62C3E6'), x2=1),
    'lamp': LAMP,
    'flame': linear('flame', (0, '#FF7A2A'), (1, '#FFC23A')),
    'dusk': linear('dusk', (0, '#2A2350'), (1, '#4A3C80')),
}

MATERIAL = {  # top, left wall, right wall
    'plaster': ('#FFF6DE', '#FFF1CF', '#D9B98C'),
    'stone': ('#DDE6EA', '#B9C6CE', '#8F9FAD'),
    'plank': ('#F2D2A2', '#DBAA76', '#B27B50'),
    'wood': ('#C9935F', '#A87048', '#7E5238'),
    'white': ('#FFFFFF', '#F6F8F6', '#CBD8DE'),
    'red': ('#FF9C8E', '#EE5A4C', '#B9383E'),
    'teal': ('#8FEFE0', '#37B8B2', '#238A94'),
    'blue': ('#9BDDFF', '#4BA6E4', '#2F78BC'),
    'violet': ('#DDB8FF', '#A578DE', '#7850B4'),
    'gold': ('#FFF0A8', '#FFCB48', '#DE9430'),
    'green': ('#A6E468', '#6DB84C', '#469048'),
    'dark': ('#7C86A4', '#566084', '#3E4668'),
    'cave': ('#8F84B4', '#6E6396', '#51487A'),
    'ruin': ('#E2DCCB', '#BFB7A6', '#95907F'),
    'sand': ('#FFF0C6', '#EBCF9A', '#CFA96F'),
    'turf': ('#88CC60', '#BA8456', '#8F5F40'),
    'cliff': ('#88CC60', '#C9BBA4', '#9C8E80'),
    'thatch': ('#FFE79E', '#F0C868', '#C6963E'),
}

ROOF = (
    {  # its paint: name and colours; then the lines between the tiles, the ridge, the board below the gable
        'red': ('roofR', '#FF9C74 #EE6A4E #D04E44', '#C24A40', '#FFC3A0', '#B5433F'),
        'blue': ('roofB', '#7CC4F4 #3F8FD8 #2F70B8', '#2C66A8', '#BFE6FF', '#28589A'),
        'green': ('roofG', '#8EDCA0 #3FAE7C #2F8C68', '#2A7C5E', '#CFF8D4', '#256E56'),
        'violet': ('roofV', '#C9A2F4 #8F62CC #7049AA', '#66409E', '#ECD6FF', '#583688'),
        'thatch': ('roofT', '#FFE79E #EFC25C #CC9838', '#C08E38', '#FFF6CE', '#A87628'),
        'pink': ('roofP', '#FFC2D6 #F4809E #D25C80', '#C8527A', '#FFE4EE', '#B0446A'),
        'slate': ('roofS', '#A9B8CC #6E80A0 #566686', '#4C5C7C', '#DCE6F0', '#42506E'),
        'orange': ('roofO', '#FFCB7A #F59A3A #D4762C', '#C46A28', '#FFE8B8', '#AA5824'),
    }
)

PART = {  # each lies round 0,0
    'star': 'M0 -10L2.6 -3.4L9.6 -3L4.2 1.4L6 8.2L0 4.4L-6 8.2L-4.2 1.4L-9.6 -3L-2.6 -3.4Z',
    'heart': 'M0 9C-8 4 -10 0 -10 -3C-10 -9 -2 -10 0 -5C2 -10 10 -9 10 -3C10 0 8 4 0 9Z',
    'gem': 'M-6 -8H6L11 -2L0 10L-11 -2Z',
    'drop': 'M0 -12C4 -6 8 -1 8 4C8 9 4 12 0 12C-4 12 -8 9 -8 4C-8 -1 -4 -6 0 -12Z',
    'flame': 'M-9 6C-20 -4 -15 -15 -9 -21C-9 -16 -7 -13 -3 -13C-5 -22 0 -30 6 -34C5 -26 9 -22 12 -17C16 -9 13 1 7 7Z',
    'leaf': 'M0 3C-12 -3 -15 -18 -6 -33C8 -26 12 -9 3 3Z',
    'paw': 'M0 0C4 0 7 4 7 7C7 10 4 9.6 0 9.6C-4 9.6 -7 10 -7 7C-7 4 -4 0 0 0Z'
    'M-10 0a2.6 3.4 0 1 0 5.2 0a2.6 3.4 0 1 0 -5.2 0ZM-5.4 -5a2.6 3.6 0 1 0 5.2 0a2.6 3.6 0 1 0 -5.2 0Z'
    'M.4 -5a2.6 3.6 0 1 0 5.2 0a2.6 3.6 0 1 0 -5.2 0ZM5 0a2.6 3.4 0 1 0 5.2 0a2.6 3.4 0 1 0 -5.2 0Z',
    'crystal': 'M-8 5L-9 -10L-1 -24L8 -12L7 5Z',
    'spark': 'M0 -8L2 -2L8 0L2 2L0 8L-2 2L-8 0L-2 -2Z',
    'shell': 'M-9 6C-12 -4 -6 -11 0 -11C6 -11 12 -4 9 6C4 9 -4 9 -9 6Z',
}
