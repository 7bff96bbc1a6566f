// The numbers of keys that write no letter; a letter's key has its small letter's number.
#pragma once

namespace platform::Key {
enum : int {
    Backspace = 8,
    Tab = 9,
    Enter = 13,
    Escape = 27,
    Space = 32,
    Delete = 127,
    F1 = 0x4000003a,  // F2 is the next one, and so on
    F5 = F1 + 4,
    F6 = F1 + 5,
    F11 = F1 + 10,
    F12 = F1 + 11,
    Home = 0x4000004a,
    PageUp = 0x4000004b,
    End = 0x4000004d,
    PageDown = 0x4000004e,
    Right = 0x4000004f,
    Left = 0x40000050,
    Down = 0x40000051,
    Up = 0x40000052,
    PadMinus = 0x40000056,
    PadPlus = 0x40000057
};
}
