    .section .rodata
    .globl embedded_begin, embedded_end
    .balign 16
embedded_begin:
    .incbin PACK
embedded_end:
    .byte 0
    .section .note.GNU-stack, "", %progbits
