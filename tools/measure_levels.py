#!/usr/bin/env python3
"""Lets the bot measure the win-rate curves of the levels that have none, and writes them into the level file.

    tools/measure_levels.py [--games 200] [--processes 3] [--again]
    tools/measure_levels.py --players [1-12]

First the game's validator looks at all levels: nothing is measured while it finds a fault. "./play --check-levels" asks it
alone. A level loses its curves when its drawing changes. After a change of the rules use --again, and also when a level becomes
a hard one. With --players it measures what comes of them: how many of a hundred are won by players who take any move, a
move that serves an order, mostly the best one, or always, with the moves that the game deals to them at the first try and
at the third.
"""
import argparse
import concurrent.futures
import json
import os
import subprocess
import sys
import tempfile

import make_levels

GAME = make_levels.ROOT / "build/release/spoonful"
PLAYERS = ["careless", "casual", "good", "sharp"]


def measure(level, games):
    with tempfile.TemporaryDirectory() as data:
        told = subprocess.run([GAME, "--offline", "--data", data, "--curves", str(games), "--level", str(level["id"])],
                              check=True, stdout=subprocess.PIPE, text=True).stdout
    rates = json.loads(told.splitlines()[-1])
    for curve in rates["wr"] + rates["wr_ms"]:
        curve["m"] = [round(float(share), 2) for share in curve["m"]]
    plain = rates["wr"][0]["m"]
    # Moves that the game never grants have no share of their own.
    share = next((share for share in reversed(plain[:level["m"] + 1]) if share), 0)
    marks = json.loads(make_levels.MARKS.read_text()).get(str(level["id"]), {})
    wanted = 0.95 if marks.get("tutor") else 0.5 if marks.get("hard") else 0.8
    fitting = min(range(len(plain)), key=lambda moves: abs(plain[moves] - wanted))
    print(f'level {level["id"]}: {share:.0%} are won with its {level["m"]} moves or a few less, {plain[-1]:.0%} with the most;'
          f' its drawing should say "moves {fitting}"', flush=True)
    return rates


def try_out(level, games, player):
    """The two tries as (moves, share that is won)."""
    with tempfile.TemporaryDirectory() as data:
        told = subprocess.run([GAME, "--offline", "--data", data, "--trial", str(games), "--player", player,
                               "--level", str(level)], check=True, stdout=subprocess.PIPE, text=True).stdout
    _, moves, won, _, later_moves, later_won, _ = told.splitlines()[-1].split()
    return (moves, won), (later_moves, later_won)


def print_players(levels, games, pool):
    def row(level):
        return level, list(zip(*(try_out(level, games, player) for player in PLAYERS)))

    heads = " ".join(f"{player:>8}" for player in PLAYERS)
    print(f"{'level':>5} {'moves':>7} {heads} {'3rd try':>9} {heads}")
    for level, tries in pool.map(row, levels):
        print(f"{level:>5} " + " ".join(
            f"{players[0][0]:>{width}} " + " ".join(f"{won:>8}" for _, won in players)
            for width, players in zip((7, 9), tries)), flush=True)


def main():
    parser = argparse.ArgumentParser(description=__doc__.splitlines()[0])
    parser.add_argument("--games", type=int, default=200, help="for each curve")
    parser.add_argument("--processes", type=int, default=os.cpu_count())
    parser.add_argument("--again", action="store_true", help="also the levels that have curves")
    parser.add_argument("--players", nargs="?", const="1-", metavar="LEVELS", help="how often which players win")
    parser.add_argument("--no-build", action="store_true", help="use the release build as it is")
    options = parser.parse_args()
    if not options.no_build:
        subprocess.run([make_levels.ROOT / "tools/build", "release", "spoonful"], check=True)

    levels = make_levels.read_levels()
    make_levels.write_output(levels)
    if subprocess.run([GAME, "--check-levels"]).returncode:
        sys.exit(1)
    if options.players:
        first, _, last = options.players.partition("-")
        asked = range(int(first), int(last or (len(levels) if "-" in options.players else first)) + 1)
        with concurrent.futures.ThreadPoolExecutor(options.processes) as pool:
            return print_players([number for number in asked if number <= len(levels)], options.games, pool)
    due = [level for level in levels if make_levels.needs_curves(level) and (options.again or not level["wr"]["wr"])]
    with concurrent.futures.ThreadPoolExecutor(options.processes) as pool:
        for level, rates in zip(due, pool.map(lambda level: measure(level, options.games), due)):
            level["wr"] = make_levels.without_traps(rates, level["id"])
            make_levels.write_output(levels)  # whoever stops it keeps what is done


if __name__ == "__main__":
    main()
