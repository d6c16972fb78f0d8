#!/usr/bin/env python3
"""Draws the places behind the menu, from the scenes in tools/places: their pictures, animations and templates,
and the pictures of their tasks. A thing's number is the "object" of its quest in quests.json."""
import sys

sys.dont_write_bytecode = True
from places import arenas, garden, kitchen, parlour, rooftop, seaside, terrace

for scene in (terrace, kitchen, garden, parlour, seaside, rooftop):
    scene.place.save()
arenas.league.save()
arenas.hunger.save()
