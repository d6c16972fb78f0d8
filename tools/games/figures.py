"""Pictures are drawn around their middle with y downwards, as in tools/places. Bones count y upwards."""
import json

from places.pen import Pen, svg
from places.place import write


def save_picture(path, width, height, draw, soft=False):
    pen = Pen()
    draw(pen)
    text = svg(pen.sheets, (-width / 2, -height / 2, width, height), (width, height))
    write(f"img/{path}.svg", text.replace("<svg", '<svg class="soft"') if soft else text)


def picture(path, width, height, soft=False):
    return lambda draw: save_picture(path, width, height, draw, soft) or draw


def bone(name, x=0, y=0, picture=None, parent=None, **more):
    return {"name": name} | ({"in": parent} if parent else {}) | {"at": f"{x:g},{y:g}"} | ({"picture": picture} if picture else {}) | more


def clip(length, *layers):
    """Later layers of parts add to the earlier ones."""
    parts = {}
    for layer in layers:
        for name, ways in layer.items():
            parts[name] = parts.get(name, {}) | ways
    return {"length": length, "parts": parts}


def save_figure(path, **members):
    def block(value):
        if isinstance(value, str):
            return json.dumps(value)
        if isinstance(value, list):
            return "[\n" + ",\n".join(f"        {json.dumps(item)}" for item in value) + "\n    ]"
        return "{\n" + ",\n".join(f'        "{key}": {json.dumps(item)}' for key, item in value.items()) + "\n    }"
    write(f"anim/{path}.json", "{\n" + ",\n".join(f'    "{key}": {block(value)}' for key, value in members.items()) + "\n}\n")
