"""The colours of the effects"""
import colorsys


def palettes(table):
    """one in each line: a name and its four tones"""
    lines = [line.split() for line in table.strip().split('\n')]
    return {name: tuple(tones) for name, *tones in lines}


# Flat things: from dark outside to nearly white inside
COLOURS = palettes(
    """
fire      #C9332B #FF7426 #FFC434 #FFF7CC
ember     #8E1F2A #E0432C #FF8A32 #FFE08A
lava      #7A1F1E #D63A22 #FF8A1E #FFE46A
blue      #2347B0 #3F7DF2 #8CC4FF #FFFFFF
water     #1F6FBE #3AA5EE #8FE0FF #FFFFFF
sea       #17629A #24A3C4 #7FE3E0 #FFFFFF
ice       #3F97D4 #8FD8F6 #D5F4FF #FFFFFF
frost     #5C86C8 #A9CDF4 #E2F3FF #FFFFFF
nature    #3F8F3C #7FC944 #C6F07A #FBFFE2
moss      #2C6A3A #4FA046 #9AD35A #EAFBB8
autumn    #B2482A #F08A3C #FFC95A #FFF3C4
lime      #5E9A1E #A8DC2E #E2F77C #FDFFE0
wind      #5FB8B0 #A6EBDB #D6F8F0 #FFFFFF
sky       #5AA0D8 #9AD4F4 #D8F1FF #FFFFFF
mist      #8FA6C2 #C3D3E6 #E6EEF7 #FFFFFF
smoke     #6E6A80 #A09CB0 #CFCBDA #F4F2F8
earth     #7E5233 #B98550 #E8BE8C #FFF1D8
sand      #B98A4A #E2BF7E #F8E2AE #FFF9E4
mud       #5A3A26 #8E603A #BE8E5C #F0D8AE
dust      #A88A68 #D4BC98 #EFDFC4 #FFFBF0
clay      #9A4A32 #D27A50 #F2B284 #FFEBD2
lightning #E0972A #FFD234 #FFF39A #FFFFFF
volt      #3E7FE0 #6FC0FF #FFF39A #FFFFFF
violet    #5A3CC0 #8E74F2 #CDBEFF #FFFFFF
gold      #C98A1E #FFC734 #FFE88A #FFFFFF
status    #7C48B4 #B47AE8 #E9C8FF #FFFFFF
poison    #6A2C8E #A850C8 #DC9AF0 #FBE8FF
slime     #4C8A2A #86CC34 #CDF06A #F8FFD2
acid      #7A8E14 #B8D420 #E8F46A #FFFFD8
pink      #C2427E #FF7FB0 #FFC2DA #FFFFFF
rose      #B0284A #F04E68 #FF9CA4 #FFF0EE
grey      #7A8294 #B4BCCA #E0E5EC #FFFFFF
cream     #C8A878 #F2DCB0 #FFF2D8 #FFFFFF
hit       #E04A2C #FF9A2E #FFE05A #FFFFFF
pale      #B39A80 #E2CBA8 #F6EAD2 #FFFFFF
shadow    #2A1C4C #553A8C #8E6CC8 #DCC8FF
night     #1E2650 #38488C #6C84CC #D0DEFF
bone      #A8977C #E0D3B4 #F8F0DC #FFFFFF
blood     #8A1E34 #D23A4A #F47A78 #FFD8CC
candy     #D0569A #FF9AC8 #BDEBFF #FFFFFF
teal      #1B7C84 #36BEB4 #96EDDA #FFFFFF
rust      #7C3A20 #B8622C #DE9A54 #F8DCA8
steel     #5C7288 #94AEC2 #CFE0EC #FFFFFF
sun       #F09A2A #FFD25A #FFF2A8 #FFFFFF
party     #E0476A #FFC734 #7FE0F0 #FFFFFF
amethyst  #5A2E9A #9A5CE0 #D4A8FF #FFFFFF
emerald   #14784C #2EBE74 #94F0B4 #FFFFFF
ruby      #9A1C44 #E83C5C #FF9AA0 #FFFFFF
sapphire  #1E4CB0 #3E8CF0 #A0D4FF #FFFFFF
quartz    #8A6CB8 #C8AEE8 #F0E2FF #FFFFFF
"""
)
# Solid things: light, base, shade, line
SOLID = palettes(
    """
rock      #D8BE9C #B08E6C #8A6A50 #4A3428
stone     #D3DEE6 #A4B6C4 #7C90A4 #3A4A5E
slate     #A8B4D0 #7884A8 #5A6488 #2C3250
sandstone #FBE6B4 #E6C07C #C0925A #6E4A2A
lavarock  #8A5A52 #64403E #46282C #2A141C
wood      #D9A468 #B07A46 #84542F #452A1C
bamboo    #D8F08A #A6CC4E #76A036 #33561E
bone      #FFFDF2 #F2E6C8 #D2BE98 #6E5A44
tooth     #FFFFFF #F6EFDD #D8C8AC #5E4A44
horn      #F4E2BC #D6B27E #A87E54 #54382A
red       #FF9A7C #EE5A44 #C23A38 #5E1626
orange    #FFC27A #F88A34 #D0612A #6A2618
yellow    #FFF09A #FFCB3C #E29A2A #7A4412
green     #B8EC6E #74C244 #469440 #1E4E2A
moss      #8CCF62 #549E46 #357A3E #173E26
blue      #96D6FF #46A2EC #2C74C4 #143A70
teal      #8CEADC #3CBEB4 #24908E #0F4A52
violet    #D2B0FF #9C6CE4 #7048B4 #36206A
purple    #C68CE0 #924EB8 #6A3490 #34184E
pink      #FFC6DC #FF86B2 #D6588C #6E2248
brown     #C8946A #96643E #6E4630 #38201A
tan       #F4D6A8 #D8A870 #AE7E50 #563620
grey      #D6DAE6 #A2A8BC #7A8098 #383C54
white     #FFFFFF #EEF4FA #C4D4E4 #4A5E78
black     #6C6690 #433E62 #2E2A48 #181428
steel     #F2F8FC #B6CAD8 #849CB0 #2E4256
gold      #FFF2A4 #FFCB3C #DC942A #74420E
ice       #FFFFFF #BEEAFC #7CC4EC #2A6AA4
skin      #FFE2C2 #F4B98C #CE8A66 #6A3830
amethyst  #E2C2FF #A66CE8 #7442BC #3A1C70
emerald   #B4F8C8 #3ECE82 #22985E #0E4A32
ruby      #FFB4B4 #EE4A66 #B82A50 #5A1030
sapphire  #BCE2FF #4E98F4 #2E66C8 #142E70
quartz    #FFFFFF #DCC8F4 #AE92D4 #54407E
coal      #7C7088 #4A4258 #332C40 #1A1424
cream     #FFFDF0 #FFEFC8 #E6C896 #6E5034
mud       #B08258 #80583A #5E3E2A #301C14
slime     #DCF88A #9CD83E #68A830 #2C5A1C
cactus    #A2E08A #5CB060 #3C8850 #1A4632
mushroom  #FF9A86 #E85448 #BC3440 #56142A
"""
)


def rgb(colour):
    """red, green and blue of '#RRGGBB', each 0 to 255"""
    return [int(colour[i : i + 2], 16) for i in (1, 3, 5)]


def code(colour):
    """'#RRGGBB' of red, green and blue, each 0 to 255"""
    return '#' + ''.join(f'{round(part):02X}' for part in colour)


def mix(a, b, share):
    """a colour between two others; share: how much of b is in it, 0 to 1"""
    return code(x + (y - x) * share for x, y in zip(rgb(a), rgb(b)))


VIOLET = 262  # degrees on the colour wheel; red is 0, yellow 60, green 120


def dark(colour):
    """the colour in a dark twin: hues move towards violet, bright colours stay bright, the others get darker"""
    red, green, blue = rgb(colour)
    brightness = (0.3 * red + 0.59 * green + 0.11 * blue) / 255
    hue, saturation, value = colorsys.rgb_to_hsv(red / 255, green / 255, blue / 255)
    hue *= 360
    if hue <= 62:  # from red to yellow: backwards, over pink
        hue = max(VIOLET, hue + 360 - 16)
    elif hue < VIOLET:
        hue = min(VIOLET, hue + 22)
    else:
        hue = max(VIOLET, hue - 16)
    saturation_now = min(1, saturation * 1.08 + 0.02)
    value_now = value * (0.46 + 0.5 * brightness)
    night = code(255 * part for part in colorsys.hsv_to_rgb(hue % 360 / 360, saturation_now, value_now))
    # greys get the strongest violet tinge
    return mix(night, '#6A2CD0', 0.03 + (0.26 - 0.14 * brightness) * (1 - saturation) ** 2)
