"""A place is a backdrop and numbered things, each drawn twice: worn out, and rebuilt. From them come the
pictures, the animations and the template of the scene, and the pictures of its tasks.

The scene is 2000 x 1600, with x = 0 in the middle. Every screen shows x from -360 to 360, and the HUD leaves y
from 170 to 1240 free: that is where things belong."""
import json
import random
import re
import shutil

from .brush import Brush
from .pen import ASSETS, Sheet, number, svg

POSTCARD = (-480, 190, 960, 1080)
LOOP = 4
# What a part does in the four seconds of a loop.
MOTIONS = {
    "sway": {"turn": "0 -4; 2 4; 4 -4"},
    "wag": {"turn": "0 0; 0.4 16; 0.9 -8; 1.4 12; 2 0; 4 0"},
    "nod": {"turn": "0 0; 0.3 0; 0.7 7; 1.3 7; 1.7 0; 4 0"},
    "muse": {"turn": "0 0; 2 0; 2.4 -6; 3.3 -6; 3.7 0; 4 0"},
    "bob": {"move": "0 0,0; 2 0,9; 4 0,0"},
    "hop": {"move": "0 0,0; 2.4 0,0; 2.55 0,14 OutQuad; 2.7 0,0 InQuad; 2.85 0,10 OutQuad; 3 0,0 InQuad; 4 0,0"},
    "buzz": {"move": "0 0,0; 0.8 26,18; 1.6 48,-4; 2.4 20,-16; 3.2 -14,12; 4 0,0"},
    "rise": {"move": "0 0,0; 4 8,46 Linear", "alpha": "0 0; 0.8 1; 2.4 0.8; 4 0"},
    "flicker": {"scale": "0 1; 0.5 0.92,1.12; 1 1.05,0.94; 1.6 0.95,1.1; 2.2 1; 2.8 0.92,1.14; 3.4 1.04,0.95; 4 1"},
    "twinkle": {"alpha": "0 1; 1.2 0.2; 2.4 1; 4 1"},
}


def write(path, text):
    file = ASSETS / path
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(text)


def middle(box):
    return box[0] + box[2] / 2, box[1] + box[3] / 2


def way(start, end, unit=1):
    """From one point of the scene to another, as the engine counts: y upwards."""
    return f"{number((end[0] - start[0]) / unit)},{number((start[1] - end[1]) / unit)}"


def body_of(sheets):
    """The box around a thing, without the light and shade that spread from it."""
    body = Sheet()
    body.elements = [element for sheet in sheets for element in sheet.elements if not re.search(r"url\(#[rdu]", element[0])]
    return body.box()


def in_small(sheets, box):
    """What shows of them in a small picture of the box. Faint edges would only take time to draw."""
    parts = [sheet.within(box) for sheet in sheets]
    for part in parts:
        part.elements = [element for element in part.elements if not re.search(r'opacity="0\.(1[456]|42)"', element[0])]
    return parts


def drawn(draw, new, x=0, y=0, scale=1):
    random.seed(draw.__name__)
    pen = Brush(new)
    with pen.at(x, y, scale):
        draw(pen)
    return pen.sheets


class Place:
    def __init__(self, name, order=-30):
        self.name, self.order = name, order
        self.things = []
        self.back = None

    def backdrop(self, draw):
        self.back = drawn(draw, True)

    def thing(self, number, x, y, scale=1, icon=None, show="thing", tool=None):
        """Drawn around the point on which it stands, over the things before it. `icon` is the middle and the
        width of what its task shows, where that isn't all of it, and `tool` lies before that."""
        def add(draw):
            self.things.append((number, (x, y), drawn(draw, False, x, y, scale), drawn(draw, True, x, y, scale), icon, show, tool))
        return add

    def surface(self, number, icon, tool=None):
        """A wall or a ground, in the scene's own coordinates: too large to jump, it changes by a fade."""
        return self.thing(number, 0, 0, icon=icon, show="surface", tool=tool)

    def save(self):
        for folder in ("img", "anim"):
            shutil.rmtree(ASSETS / folder / "locations" / self.name, ignore_errors=True)
        self._save_figure("back", "still", {"new": self.back}, (0, 800))
        nodes = [f'<Skeleton name="bg" also="BoxCollider2D" BoxCollider2D.size="20,16" {self._figure("back")} clip="st_0"/>']
        for thing in self.things:
            nodes += self._save_thing(*thing)
        write(f"templates/Locations/location_{self.name}.xml",
              "<!-- Made by tools/make_places.py. -->\n<Object>\n" + "".join(f"    {node}\n" for node in nodes) + "</Object>\n")
        finished = self.back + [sheet for thing in self.things for sheet in thing[3]]
        card = f"L{self.name}_pic" if self.things else f"location_{self.name}"
        write(f"img/locations/{card}.svg", svg(in_small(finished, POSTCARD), POSTCARD, (400, 450)))

    def _figure(self, figure):
        return f'animation="locations/{self.name}/{figure}" order="{self.order}"'

    def _save_thing(self, number, foot, old, new, icon, show, tool):
        left, top, width, height = body = body_of(new)
        x, y, side = icon or (*middle(body), max(width, height) * 1.06)
        crop = (x - side / 2, y - side / 2, side, side)
        setting = self.back + [sheet for thing in self.things if thing[5] == "surface" for sheet in thing[3]]
        seen = setting + ([] if show == "surface" else new) + (drawn(tool, True, x, y, side / 240) if tool else [])
        write(f"img/quests/quest_{self.name}_{number}_1.svg", svg(in_small(seen, crop), crop, (128, 128)))

        reach = (min(width, 640) * 0.36, min(height, 600) * 0.3)
        centre = (x, y) if show == "surface" else middle(body)
        foot = centre if show == "surface" else foot
        self._save_figure(str(number), show, {"old": old, "new": new}, foot, centre, reach)
        place = lambda point: 'position="' + way((0, 800), point, 100).replace(",", " ") + '"'
        return [f'<Skeleton name="object_{number}" {self._figure(number)} {place(foot)}/>',
                f'<Object name="object_{number}_ps" from="Effects/Rebuilt" {place(centre)}/>']

    def _save_figure(self, figure, show, states, foot, centre=None, reach=None):
        bones, idle = [], {}
        for state, sheets in states.items():
            bones.append({"name": state})
            for index, sheet in enumerate(sheet for sheet in sheets if sheet.elements):
                name = f"{state}_{index}"
                picture = f"locations/{self.name}/{figure}_{name}"
                write(f"img/{picture}.svg", svg([sheet], sheet.box()))
                pivot = sheet.pivot if sheet.motion else foot
                if sheet.motion:
                    bones.append({"name": name + "_joint", "in": state, "at": way(foot, pivot)})
                    idle[name + "_joint"] = MOTIONS[sheet.motion]
                bones.append({"name": name, "in": name + "_joint" if sheet.motion else state,
                              "at": way(pivot, middle(sheet.box())), "picture": picture})
        if reach:
            # The dust in which the change happens.
            for index, (dx, dy) in enumerate(((-1, 0.7), (1, 0.6), (-0.6, -0.8), (0.7, -0.7), (0, 0.1))):
                at = way(foot, (centre[0] + dx * reach[0], centre[1] + dy * reach[1]))
                bones.append({"name": f"dust_{index}", "in": "dust", "at": at, "picture": "locations/dust"})
            bones.append({"name": "dust"})
        hidden = {part: {"alpha": "0 0"} for part in ("old", "dust") if reach}
        rest = {"st_1" if reach else "st_0": {"length": LOOP, "parts": hidden | idle}}
        based = f'    "basedOn": "locations/{show}",\n' if reach else ""
        write(f"anim/locations/{self.name}/{figure}.json",
              "{\n" + based + '    "bones": [\n' + ",\n".join(f"        {json.dumps(bone)}" for bone in bones) +
              f'],\n    "clips": {json.dumps(rest)}\n}}\n')
