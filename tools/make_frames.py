#!/usr/bin/env python3
"""Draws the frames and ribbons of windows and levels in all their colours, into assets/img/ui.

Levels of each difficulty have a colour of their own, so there are six of every picture. Their drawings stand
here once; the colours come from palette.json. Needs nothing but Python 3.
"""
import json
import pathlib

IMAGES = pathlib.Path(__file__).resolve().parent.parent / "assets" / "img"
OUTLINE = 'stroke="#4a2a1a" stroke-width="5" stroke-linejoin="round" stroke-linecap="round"'
COLOURS = {"blue": "blueberry", "red": "tomato", "purple": "grape", "pink": "pink", "violet": "violet",
           "brown": "crust"}
RIBBONS = {"ribbon": "tomato", "ribbon_blue": "blueberry", "ribbon_green": "mint", "ribbon_honey": "honey"}

# Size, what keeps its size at the edges when stretched (none: drawn as a whole), and the drawing.
RIBBON = (480, 108, [72, 0, 72, 0], """
  <path d="M5 34H66V102H5L23 68Z" fill="{dark}" {outline}/>
  <path d="M475 34H414V102H475L457 68Z" fill="{dark}" {outline}/>
  <path d="M42 90L66 102V86ZM438 90L414 102V86Z" fill="#4a2a1a" {outline}/>
  <path d="M42 12C170 1 310 1 438 12V90C310 79 170 79 42 90Z" fill="url(#a)"/>
  <path d="M42 82C170 71 310 71 438 82V90C310 79 170 79 42 90Z" fill="{dark}" opacity=".45"/>
  <path d="M42 12C170 1 310 1 438 12V90C310 79 170 79 42 90Z" fill="none" {outline}/>
  <path d="M53 19C174 9 306 9 427 19" fill="none" stroke="#ffffff" stroke-width="3.5" stroke-linecap="round" opacity=".6"/>
  <path d="M53 30V76M427 30V76" stroke="{dark}" stroke-width="3" stroke-dasharray="8 8" stroke-linecap="round" opacity=".7"/>""")
PICTURES = {
    "popup_back": (200, 200, [60, 60, 60, 64], """
  <rect x="4" y="8" width="192" height="190" rx="44" fill="#4a2a1a" opacity=".22"/>
  <rect x="4.5" y="4.5" width="191" height="187" rx="42" fill="url(#a)"/>
  <rect x="18.5" y="20.5" width="163" height="157" rx="30" fill="#fff8ea"/>"""),
    "popup_frame": (200, 200, [60, 60, 60, 64], """
  <rect x="4.5" y="4.5" width="191" height="187" rx="42" fill="none" {outline}/>
  <path d="M14 46C14 26 26 14 46 14H154" fill="none" stroke="#ffffff" stroke-width="5" stroke-linecap="round" opacity=".7"/>
  <rect x="18.5" y="20.5" width="163" height="157" rx="30" fill="none" stroke="{dark}" stroke-width="4"/>"""),
    # A valance, which hangs from the upper edge inside the frame.
    "popup_pattern": (600, 64, None, """
  <path d="M0 46V28Q0 0 28 0H572Q600 0 600 28V46{scallops}Z" fill="{light}" opacity=".45"/>
  <path d="{stripes}" fill="{light}" opacity=".6"/>"""),
    "popup_top": RIBBON,
    "popup_tooltip": (120, 100, [36, 36, 36, 42], """
  <rect x="4" y="8" width="112" height="90" rx="28" fill="#4a2a1a" opacity=".2"/>
  <rect x="4.5" y="4.5" width="111" height="87" rx="26" fill="url(#a)" {outline}/>
  <rect x="14" y="14" width="92" height="68" rx="18" fill="#fffaf0"/>"""),
    # A piece of an awning, which is repeated.
    "game_top": (120, 336, None, """
  <path d="M0 300V312A30 22 0 0 0 60 312A30 22 0 0 0 120 312V300Z" fill="#4a2a1a" opacity=".18"/>
  <path d="M0 0H120V302A30 22 0 0 1 60 302A30 22 0 0 1 0 302Z" fill="{middle}"/>
  <path d="M60 0H120V302A30 22 0 0 1 60 302Z" fill="{light}" opacity=".6"/>
  <path d="M0 290H120V302A30 22 0 0 1 60 302A30 22 0 0 1 0 302Z" fill="{dark}" opacity=".3"/>
  <path d="M0 302A30 22 0 0 0 60 302A30 22 0 0 0 120 302" fill="none" {outline}/>"""),
    "game_settings": (96, 96, None, """
  <circle cx="48" cy="52" r="43" fill="#4a2a1a" opacity=".2"/>
  <circle cx="48" cy="49" r="42" fill="{dark}" {outline}/>
  <circle cx="48" cy="44.5" r="37.5" fill="url(#a)"/>
  <path d="M18 36C20 25 29 16 41 14" fill="none" stroke="#ffffff" stroke-width="5" stroke-linecap="round" opacity=".8"/>"""),
}


SCALLOPS = "a20 16 0 0 1 -40 0" * 15
STRIPES = "".join(f"M{x} 0h40V46a20 16 0 0 1 -40 0Z" for x in range(40, 560, 80))


def draw(name, picture, tones, palette):
    width, height, edges, drawing = picture
    middle, light, dark = (palette[tones + tone] for tone in ("", "_light", "_dark"))
    shapes = drawing.format(light=light, middle=middle, dark=dark, outline=OUTLINE, scallops=SCALLOPS, stripes=STRIPES)
    shade = edges[1] / height if edges and edges[1] else 0.5  # what is stretched has one colour
    gradient = f"""
  <defs>
    <linearGradient id="a" x1="0%" y1="0%" x2="0%" y2="100%"><stop offset="0" stop-color="{light}"/><stop offset="{shade:.2g}" stop-color="{middle}"/></linearGradient>
  </defs>""" if "url(#a)" in shapes else ""
    (IMAGES / "ui" / f"{name}.svg").write_text(
        f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" '
        f'viewBox="0 0 {width} {height}">{gradient}{shapes}\n</svg>\n')


def main():
    palette = json.loads((IMAGES / "palette.json").read_text())
    slices_file = IMAGES / "ui" / "slices.json"
    slices = json.loads(slices_file.read_text())
    wanted = [(f"{name}_{colour}", picture, tones) for name, picture in PICTURES.items() for colour, tones in COLOURS.items()]
    for name, picture, tones in wanted + [(name, RIBBON, tones) for name, tones in RIBBONS.items()]:
        draw(name, picture, tones, palette)
        if edges := picture[2]:
            slices[name] = edges
    rows = ",\n".join(f"  {json.dumps(name)}: {slices[name]}" for name in sorted(slices))
    slices_file.write_text("{\n" + rows + "\n}\n")


main()
