#!/usr/bin/env python3
"""Draws the pictures and figures of the hot kitchen, the island party, the pass and the wheel, from the scenes
in tools/games. Their windows are written by hand, and share the places of shelves and sectors with these."""
import sys

sys.dont_write_bytecode = True
import games.dig
import games.hunger
import games.season
import games.wheel
