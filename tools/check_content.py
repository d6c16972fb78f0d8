#!/usr/bin/env python3
"""Checks that the packaged configuration fits together, and prints every fault with its file and entry.

What a table names must exist: items, drops, shop and bank entries, quests, levels, pictures, and a text in
every language that has a file. The languages hold the same texts, gaps and marks, nothing is left in English,
and every letter can be drawn. Kinds of chips have their look, their icon and, as goals, their propeller weight.
Levels must have cells that fill up again, room for big chips, and measured curves; whether their goals can be met
is the game's own validator's to say.

Saved games and open payments refer to much of it by number. tools/saved_games_need.txt lists that, and every line there
must stay true. "--add" adds what is new.
"""
import bisect
import json
import math
import re
import sys
from collections import Counter
from xml.etree import ElementTree

import make_levels
import typefaces
from make_levels import CHIPS, COMMON, FILL, HIDDEN, KINDS, PARAM, TOP

ASSETS = make_levels.ROOT / "assets"
STATIC = ASSETS / "Static"
GROUP = STATIC / "grp_1"
PICTURES = ASSETS / "img"
LANGUAGES = sorted((path.stem.removeprefix("lang_") for path in GROUP.glob("lang_*.json")), key="en".__ne__)
# How many forms a word has beside a number; elsewhere two. As in src/core/WordForms.cpp.
FORMS = {"ja": 1, "tr": 1, "ru": 3, "pl": 3}
# These may be the same as in English, beside single words such as "Bonus" where those are written with Latin letters.
ENGLISH_ANYWHERE = re.compile(r"language_|(game_name|ok|reg_date_format|mm|vk|fb|fb_2|gsi|apple|hsi)$")

# The game asks for these items by their codes.
CODES_IN_USE = """
    Money1 Live LiveRefill Star live_add lives_max_8 eternal_lives eternal_linebomb eternal_tnt
    eternal_lightball boost_linebomb boost_tnt boost_lightball boost_propeller boost_chip_remove
    boost_row_remove boost_column_remove boost_shaker boost_glove boost_five_moves boost_box golden_name
    double_col_time double_reward noads caribbean_pickaxe wild_card tocken card_coll_box wheel_token
    virtual_col_tnt virtual_col_linebomb virtual_col_lightball virtual_col_propeller col_tnt_1
    col_linebomb_1 col_lightball_1 col_propeller_1 col_joker_1 col_joker_2 time_tnt_2 time_linebomb_2
    time_lightball_2 time_propeller_2 time_tnt_3 time_linebomb_3 time_lightball_3 time_propeller_3
    frame_gold""".split()

MAX_WIDTH, MAX_HEIGHT = 9, 11
COLOURS, BOMBS = range(1, 6), range(10, 15)
# How a lesson wants its cells to be touched.
CLICK, SWAP = 0, 2
SIZES = {chip.number: (chip.width, chip.height) for chip in CHIPS.values()}
SLICERS = {KINDS["breadslicer"], KINDS["candy_slicer"]}

TYPES = {dict: "a group", list: "a list", str: "a text", int: "a number", float: "a number", bool: "true or false",
         type(None): "null"}
DOLLARS = range(1, 200)
BEST_BUY = 2
SAVED_GAMES_NEED = make_levels.ROOT / "tools/saved_games_need.txt"
NO_ADVERTS = 91  # buying a position with "close_actions" has the same effect

faults = []


def fault(place, text):
    faults.append(f"{place}: {text}")


def read(path):
    def members(pairs):
        names = [name for name, _ in pairs]
        for name in {name for name in names if names.count(name) > 1}:
            fault(path.name, f'"{name}" stands there twice')
        return dict(pairs)

    try:
        return json.loads(path.read_text(), object_pairs_hook=members)
    except ValueError as error:
        sys.exit(f"{path}: {error}")


def need(place, table, key, what):
    if str(key) not in table:
        fault(place, f"no {what} {key}")


def stop_at_types(tables):
    """What stands at the same place of several entries is of one type. The other checks reckon with it."""
    found = {}

    def note(value, place, places):
        found.setdefault(places, {}).setdefault(TYPES[type(value)], []).append(place)
        if isinstance(value, list):
            value = {str(index): inner for index, inner in enumerate(value)}
        if isinstance(value, dict):
            for key, inner in value.items():
                note(inner, f"{place} {key}", (places, "" if key.isdigit() else key))

    for name, table in tables.items():
        note(table, name, "" if name.startswith("lang_") else name)
    for types in found.values():
        usual = max(types, key=lambda name: len(types[name]))
        for name in types.keys() - {usual}:
            for place in types[name]:
                fault(place, f"it is {name}, and {types[usual][0]} is {usual}")
    if faults:
        sys.exit("\n".join(faults))


class Content:
    def __init__(self):
        self.tables = {path.stem: read(path) for path in sorted(GROUP.glob("*.json"))
                       if path != make_levels.OUTPUT}
        stop_at_types(self.tables)
        self.texts = {code: self.tables.pop(f"lang_{code}")["lang"] for code in LANGUAGES}
        self.items = {}
        for name in ("items", "profile", "card_collection_items"):
            for key, item in self.tables[name].items():
                if key in self.items:
                    fault(name, f"item {key} is taken")
                self.items[key] = item

    def __getattr__(self, name):
        return self.tables[name]


def check_entries(content):
    for name, table in content.tables.items():
        if isinstance(table, dict):
            for key, entry in table.items():
                if isinstance(entry, dict) and str(entry.get("id", key)) != key:
                    fault(name, f'entry {key} has the id {entry["id"]}')
            check_item_counts(content, name, table)


def check_item_counts(content, place, value):
    """Wherever an id stands beside a count, it is an item."""
    if isinstance(value, dict):
        if "id" in value and isinstance(value.get("cnt"), int) and not {"start", "league"} & value.keys():
            need(place, content.items, value["id"], "item")
            if value["cnt"] > 1 and "time_item" in content.items.get(str(value["id"]), {}):
                fault(place, f'item {value["id"]} lasts for a time, of which its picture shows only one')
        value = value.values()
    elif not isinstance(value, list):
        return
    for inner in value:
        check_item_counts(content, place, inner)


def check_items(content):
    codes = [item["#id"] for item in content.items.values()]
    for code in CODES_IN_USE:
        if codes.count(code) != 1:
            fault("items", f"{codes.count(code)} items with the code {code}")
    for key, item in content.items.items():
        for link in ("time_item", "eternal_boost"):
            if link in item and item[link] not in codes:
                fault(f"items {key}", f"no item with the code {item[link]}")
        if "drop" in item:
            need(f"items {key}", content.drops, item["drop"], "drop")
        if item.get("type") in ("boost_ingame", "moves") and "m1" not in item:
            fault(f"items {key}", "the hot kitchen gives nothing back for it")


def check_drops(content):
    def has_end(key, above=()):
        names = content.drops.get(key, {"it": {}})["it"].values()
        inner = [name.removeprefix("drops:") for name in names if name.startswith("drops:")]
        return key not in above and all(has_end(name, (*above, key)) for name in inner)

    for key, drop in content.drops.items():
        place = f"drops {key}"
        if not drop["it"].keys() == drop["cnt"].keys() == drop["prc"].keys():
            fault(place, "items, counts and chances have different keys")
        for name in drop["it"].values():
            kind, _, inner = name.partition(":")
            need(place, {"items": content.items, "drops": content.drops}[kind], inner, kind[:-1])
        if not has_end(key):
            fault(place, "contains itself")


def check_that_paying_takes_nothing(content, key, entry):
    """A player who is short of coins buys some, and comes back as another kind of player."""
    def sold_to(state):  # as ShopItem::GetItemCountByState
        own = [entry.get(name, {}).get(state) for name in ("item_state", "cnt_state")]
        return own if all(own) else [entry["item"], entry["cnt"]]

    for state, ways in content.states.items():
        for way in ways["data"]:
            (item, count), (next_item, next_count) = sold_to(state), sold_to(way["set_state"])
            if way.keys() & {"spay", "spsum", "epaylevel"} and (item != next_item or count > next_count):
                fault(f"shop {key}", f"a player in the state {state} sees {count} of item {item}, and after buying coins "
                                     f"{next_count} of item {next_item}")


def check_shop_and_bank(content):
    for key, entry in content.shop.items():
        need(f"shop {key}", content.items, entry["item"], "item")
        if entry["cnt"] < 1:
            fault(f"shop {key}", f'who pays is given {entry["cnt"]} of item {entry["item"]}')
        if "pos" in entry:
            need(f"shop {key}", content.bank, entry["pos"], "bank position")
        for item in entry.get("item_state", {}).values():
            need(f"shop {key}", content.items, item, "item")
        check_that_paying_takes_nothing(content, key, entry)
    networks = {network for entry in content.bank.values() for network in entry["sn_data"]}
    for key, entry in content.bank.items():
        if entry["weight_usd"] not in DOLLARS:
            fault(f"bank {key}", f'${entry["weight_usd"]} is no price: whole dollars are, from $1 to ${DOLLARS[-1]}')
        for network in sorted(networks):
            goods = entry["sn_data"].get(network, {})
            if goods != entry["sn_data"].get("local", {}):
                fault(f"bank {key}", f"players of {network} get something else than those of local, whose goods are priced here")
            if "drop" in goods:
                need(f"bank {key}", content.drops, goods["drop"], "drop")
    for key, pack in content.bank_packs.items():
        if "bank_pos" in pack and "items" in pack:
            fault(f"bank_packs {key}", "its items are shown to who has bought it, and those of its bank position are given")
        for link, table in (("bank_pos", content.bank), ("shop_pos", content.shop)):
            if link in pack:
                need(f"bank_packs {key}", table, pack[link], link)
    for name in ("boost_five_moves", "boost_advert_moves_2", "bonus_chest"):
        for entry in content.sett[name]:
            for link, table in (("shop_item", content.shop), ("drop", content.drops)):
                if link in entry:
                    need(f"sett {name}", table, entry[link], link)
    for option in content.sett["bonus_chest"]:
        if len(content.drops.get(str(option["drop"]), {"it": {0: 0}})["it"]) > 1:
            fault("sett bonus_chest", f'its balloon shows what a video brings, and drop {option["drop"]} may bring something else')


class Prices:
    """What things are worth to somebody who buys coins, and with them the same things in the shop."""

    def __init__(self, content):
        self.content = content
        self.coin_packs = [(goods["cnt"], position["weight_usd"]) for position in content.bank.values()
                           if position["pos_type"] == "coins" for goods in position["sn_data"]["local"]["items"]]
        self.coins_for = [0]  # the most that so many dollars buy
        for dollars in DOLLARS:
            self.coins_for.append(max((count + self.coins_for[dollars - price]
                                       for count, price in self.coin_packs if price <= dollars), default=0))
        self.coins = {entry["item"]: entry["it_in"][0]["cnt"] / entry["cnt"] for entry in
                      sorted(content.shop.values(), key=lambda entry: -entry["it_in"][0]["cnt"])
                      if entry["it_in"][0] == {"id": 1, "cnt": entry["it_in"][0]["cnt"] or None}}
        self.coins[1] = 1
        self.coins[92] = self.coins[20]  # only its own set sells the pickaxe: it is worth no more than a spoon
        for key, item in content.items.items():  # an hour costs four times as much as a quarter
            for sold, price in list(self.coins.items()):
                known = content.items[str(sold)]
                if "time_item" in known and known["time_item"] == item.get("time_item"):
                    self.coins[int(key)] = price * item["val"] / known["val"]
        self.coins[NO_ADVERTS] = math.inf
        noads = offer_plans()["noads"]
        self.packs = {key: (position["weight_usd"], self.counts(self.goods_of(position)))
                      for key, position in content.bank.items()
                      if position["pos_type"] == "pack" or int(key) == noads["pos"]}
        for key, (_, goods) in self.packs.items():
            goods[NO_ADVERTS] = int("close_actions" in content.bank[key])

    def in_coins(self, goods):
        """What the shop doesn't sell counts nothing: nobody can say what it costs elsewhere."""
        return sum(self.coins.get(entry["id"], 0) * entry["cnt"] for entry in goods)

    def dollars_for(self, goods, position):
        """The least that all of it costs elsewhere in the shop: in packs, and in coins for what those lack."""
        wanted = self.counts(goods)
        packs = [pack for key, pack in self.packs.items() if key != str(position)]

        def price(dollars, bought):
            lacking = self.in_coins([{"id": item, "cnt": count} for item, count in (wanted - bought).items()])
            return dollars + bisect.bisect_left(self.coins_for, lacking + min(wanted[1] - bought[1], 0))

        dearest = max(dollars for dollars, _ in packs)
        return min(price(*basket) for basket in self.baskets(packs, min(price(0, Counter()), dearest)))

    def baskets(self, packs, dollars):
        """Whatever packs so much can buy, as their price and all that is in them."""
        yield 0, Counter()
        for index, (price, goods) in enumerate(packs):
            if price <= dollars:
                for others, bought in self.baskets(packs[index:], dollars - price):
                    yield price + others, goods + bought

    @staticmethod
    def counts(goods):
        return Counter({entry["id"]: entry["cnt"] for entry in goods})

    def goods_of(self, position):
        goods = position["sn_data"]["local"]
        if "drop" not in goods:
            return goods["items"]
        drop = self.content.drops[str(goods["drop"])]
        return [{"id": int(name.removeprefix("items:")), "cnt": drop["cnt"][key]} for key, name in drop["it"].items()]


def offer_plans():
    """The records of the offers that the stand-in server makes, by their kinds."""
    source = (make_levels.ROOT / "src/standin/OfferPlans.cpp").read_text()
    return {kind: json.loads(record) for kind, record in
            re.findall(r'\{"(\w+)",[^"]*R"\((.*?)\)"\}', source, re.DOTALL)}


def check_prices(content):
    """Whoever buys a pack gets more than the same money buys in coins, and a discount is a true one."""
    prices = Prices(content)

    def check(place, position, goods, sale=""):
        for entry in goods:
            if entry["cnt"] < 1:
                fault(place, f'who pays is given {entry["cnt"]} of item {entry["id"]}')
        dollars = content.bank[str(position)]["weight_usd"]
        worth = prices.in_coins(goods)
        if worth < prices.coins_for[dollars]:
            fault(place, f"for ${dollars} it gives {worth:.0f} coins' worth, and the shop {prices.coins_for[dollars]} coins")
        discount = int(re.sub(r"\D", "", sale) or 0)
        usual = prices.dollars_for(goods, position)
        if dollars > usual * (1 - discount / 100):
            fault(place, f'{sale or "it"} is no {"discount" if sale else "bargain"}: '
                         f"the same costs ${usual} elsewhere in the shop, and ${dollars} here")

    per_dollar = {}
    for key, position in content.bank.items():
        goods = prices.goods_of(position)
        if any(entry["cnt"] > 4 and "time_item" in content.items[str(entry["id"])] for entry in goods):
            fault(f"bank {key}", "what runs out by itself from the purchase on is worth nothing by the dozen")
        if goods and position["pos_type"] in ("coins", "pack"):
            check(f"bank {key}", key, goods)
            per_dollar[key] = prices.in_coins(goods) / position["weight_usd"]
        coins = sum(entry["cnt"] for entry in goods if entry["id"] == 1)
        texts = [f"bank_desc_{key}"] + [f"bank_pack_desc_{number}" for number, pack in content.bank_packs.items()
                                        if str(pack.get("bank_pos")) == key]
        for code in LANGUAGES:
            for text in texts:
                if any(int(number) != coins for number in re.findall(r"\d{3,}", content.texts[code].get(text, ""))):
                    fault(f"lang_{code}", f"{text} names another number than {coins} coins")

    for key in per_dollar:
        if content.bank[key]["sn_data"]["local"].get("best") == BEST_BUY and key != max(per_dollar, key=per_dollar.get):
            fault(f"bank {key}", "it is called the best buy, and others give more for a dollar")

    for kind, offer in offer_plans().items():
        place = f"offer {kind}"
        check_item_counts(content, place, offer)
        if "old_pos" in offer:
            fault(place, "nothing was ever sold at the price that it crosses out")
        for position, items in (("pos", "items"), ("pos2", "items2")):
            if items in offer:
                check(place, offer[position], offer[items], offer.get("sale", ""))
        if kind == "pb2":
            check(place, offer["pos"], [{"id": offer["item"], "cnt": offer["cnt"]}])
        if kind == "noads":
            check(place, offer["pos2"], prices.goods_of(content.bank[str(offer["pos2"])]))
        for step in [*offer.get("th", {}).values(), *offer.get("bank", {}).values()]:
            if isinstance(step, dict) and "pos" in step:
                check(place, step["pos"], prices.goods_of(content.bank[str(step["pos"])]))
        for step in offer.get("thrs", {}).values():
            if "needs" in step:
                fault(place, "who has paid must collect as much as anybody else")


def check_daily_chests(content):
    """The weightiest reward is the player's, the others are shown beside it: on a usual day any of them may come."""
    usual = {reward["weight"] for chest in content.three_chests.values() for reward in chest["data"]
             if reward["filters"].keys() <= {"day", "level"}}
    if len(usual) > 1:
        fault("three_chests", "some of what the chests show is never given on a usual day")


def check_passes(content):
    """Each season has the same steps, and a picture that the player has kept can't be given again."""
    timed = {item.get("time_item") for item in content.items.values()}
    for key, track in content.pass_reward3.items():
        for reward in (reward for step in track["reward"] + track["reward_prm"] for reward in step):
            item = content.items[str(reward["id"])]
            if item.get("type") in ("avatar", "frame") and item["#id"] not in timed and "alt" not in reward:
                fault(f"pass_reward3 {key}", f'from the second season on {item["#id"]} brings nothing: it needs an "alt"')


def check_collections(content):
    for collection in content.collections:
        for step in collection["craft"]:
            for link in ("item_on_use", "joker"):
                need(f'collections {collection["id"]}', content.items, step[link], "item")
    for key, card in content.card_collection_items.items():
        need(f"card_collection_items {key}", content.card_collections, card["card_colls"], "collection")
    # Boxes bring new cards first, so there are only one or two spare ones before the albums are full.
    most_tokens = max(card["stars"] for card in content.card_collection_items.values())
    for key, entry in content.shop.items():
        price = entry["it_in"][0]
        if content.items[str(price["id"])]["#id"] == "tocken" and price["cnt"] > most_tokens:
            fault(f"shop {key}", "whoever has so many badges lacks no card that they could buy")


def check_places(content):
    for key, location in content.locations.items():
        place = f"locations {key}"
        need(place, content.drops, location["rwrd"], "drop")
        for collection in location.get("unlock_card_colls", []):
            need(place, content.card_collections, collection, "collection")
        done = set()
        for quest in location["quests"]:
            need(place, content.quests, quest, "quest")
            if not done.issuperset(content.quests.get(str(quest), {}).get("prev", [])):
                fault(place, f"quest {quest} waits for a quest that does not come before it")
            done.add(quest)
        if "unlock_card_colls" in location and str(int(key) + 1) not in content.locations:
            fault(place, "an album that it opens says which place comes next, and none does")
    backdrop = ElementTree.parse(ASSETS / "templates/Level/Cafe.xml").getroot()
    for part in ("walls", "counters", "shades"):
        if len(backdrop.get(part).split(";")) != len(content.locations):
            fault("Cafe.xml", f"it has another number of {part} than there are places")
    levels = make_levels.read_output()
    brought = sum(not make_levels.is_bonus(level) for level in levels)
    needed = sum(stars_for(content, quest) for location in content.locations.values() for quest in location["quests"])
    if needed < brought or make_levels.is_bonus(levels[-1]):
        fault("quests", f"nobody gets to the last level: {needed} stars build all places, and then only leagues are played")
    if needed > brought:
        fault("quests", f"nobody builds all places: that needs {needed} stars, and all levels bring {brought}")


def needs_of_saved_games(content):
    """What players have built, own, have begun or have paid for, each as they know it."""
    for key, location in content.locations.items():
        for quest in location["quests"]:
            yield f'task {quest} of place {key} costs {stars_for(content, quest)}'
        if str(int(key) + 1) in content.locations:  # a player who has moved on can't build here any more
            yield f'place {key} is built with {len(location["quests"])} tasks'
    for level in make_levels.read_output():
        yield f'level {level["id"]} brings {"coins" if make_levels.is_bonus(level) else "a star"}'
    for key, item in content.items.items():
        yield f'item {key} is {item["#id"]}'
    for name, table in (("bank", "bank"), ("album", "card_collections"), ("pass", "pass_reward3"), ("league", "leagues"),
                        ("state", "states")):
        yield from (f"{name} {key}" for key in content.tables[table])
    for path in sorted((ASSETS / "templates/Events/Temples").glob("FieldItems_*.xml")):
        for number, field in enumerate(ElementTree.parse(path).getroot(), 1):
            things = (" ".join(item.get(part, "") for part in ("name", "box", "gaps")).strip(" ;") for item in field)
            yield f'dig {number} of {path.stem.removeprefix("FieldItems_")} hides {"; ".join(things)}'


def stars_for(content, quest):
    return content.quests.get(str(quest), {"stars": 0})["stars"]


def check_saved_games(content):
    present = [*needs_of_saved_games(content)]
    comment, *listed = SAVED_GAMES_NEED.read_text().splitlines()
    if broken := [line for line in listed if line not in present]:
        for line in broken:
            fault(SAVED_GAMES_NEED.name, f"no longer true, and players count on it: {line}")
    elif "--add" in sys.argv and not faults:
        SAVED_GAMES_NEED.write_text("\n".join([comment, *present]) + "\n")
    elif new := [line for line in present if line not in listed]:
        fault(SAVED_GAMES_NEED.name, f"{len(new)} not listed yet, first: {new[0]}. When all is ready, add them with tools/check_content.py --add")


def check_states(content):
    if "unknown" not in content.states:
        fault("states", "no state unknown, in which every player begins")
    for key, state in content.states.items():
        for change in state["data"]:
            need(f"states {key}", content.states, change["set_state"], "state")


def check_languages(content):
    """Whoever speaks a language that has a file can choose it, for the game and for their team."""
    source = (make_levels.ROOT / "src/core/GameLocalization.h").read_text()
    offered = re.findall(r'"(\w+)"', re.search(r"AvailableLangs\{([^}]*)", source)[1])
    lists = {"GameLocalization::AvailableLangs": offered}
    lists |= {f"{path.parent.name} sett cmmnt_langs": read(path)["cmmnt_langs"] for path in STATIC.glob("grp_*/sett.json")}
    for place, codes in lists.items():
        for code in sorted({*LANGUAGES} - {*codes}):
            fault(place, f"nobody can choose {code}")
        for code in sorted({*codes} - {*LANGUAGES}):
            fault(place, f"there is no lang_{code}.json")


def check_texts(content):
    used = {f"item_{key}" for key in content.items} | {f"item_desc_{key}" for key in content.items}
    used |= {f"location_{key}" for key in content.locations} | {f"quest_{key}" for key in content.quests}
    used |= {f"card_colls_{key}" for key in content.card_collections}
    used |= {f"bank{part}_{key}" for key in content.bank for part in ("", "_desc")}
    used |= {f"bank_pack_{part}_{key}" for key in content.bank_packs for part in ("title", "desc")}
    used |= {f"pass_{key}_{part}" for key in content.pass_reward3 for part in ("title", "desc")}
    used |= {step["text"] for level in content.tutors.values() for step in level["tutors"]}
    used |= {f"language_{code}" for code in LANGUAGES}
    used.update(*content.texts.values())
    for code, texts in content.texts.items():
        for key in sorted(used - texts.keys()):
            fault(f"lang_{code}", f"no text {key}")
    for code in LANGUAGES[1:]:
        for key, text in content.texts[code].items():
            if key in content.texts["en"]:
                check_translation(f"lang_{code} {key}", code, key, content.texts["en"][key], text)
    check_letters(content)


def check_translation(place, code, key, english, text):
    for what, pattern in (("gaps", r"@\d"), ("marks", r"</?(?!br)[a-z]+[^<>]*>")):
        wanted, found = (sorted(set(re.findall(pattern, each))) for each in (english, text))
        if wanted != found:
            fault(place, f"it has the {what} {' '.join(found) or 'none'} where English has {' '.join(wanted) or 'none'}")
    if code == "fr" and re.search(" [!?:;»]|« ", text):
        fault(place, "a line may break before its sign: a usual space stands there")
    for choice in re.findall(r"\{@\d\|([^}]*)\}", text):
        if choice.count("|") + 1 != FORMS.get(code, 2):
            fault(place, f"{choice} needs {FORMS.get(code, 2)} forms")
    words = re.findall(r"[^\W\d_]{2,}", re.sub(r"<[^<>]*>|@\d", " ", english))
    is_latin = code not in ("ru", "ja", "hi")
    if text == english and len(words) > is_latin and not ENGLISH_ANYWHERE.match(key):
        fault(place, f"it is still English: {text}")


def check_letters(content):
    try:
        faces = typefaces.read_all(make_levels.ROOT)
    except FileNotFoundError as error:
        return fault("typefaces", f"{error.filename} is missing: run tools/install-packages")
    known = set.union(*faces)
    for code, texts in content.texts.items():
        for letter in sorted(set("".join(texts.values()))):
            number = ord(letter)
            is_latin = number < 0x250 or 0x1E00 <= number < 0x1F00
            # French puts a narrow space before its signs, which the game makes of the usual one.
            if number not in (faces[0] if is_latin else known) and letter not in "\n\u202f":
                fault(f"lang_{code}", f"the typefaces lack {letter} (U+{number:04X})")


def check_pictures(content):
    folders = {"items": "icons", "profile": "profile", "card_collection_items": "card_collections"}
    used = {f'{folder}/{item.get("icon", item["#id"])}' for name, folder in folders.items()
            for item in content.tables[name].values()}
    used |= {f"card_collections/main/col_{key}" for key in content.card_collections}
    sections = [section for wheel in content.wheel_levels.values() for section in wheel["sect"]]
    for entry in (*content.bank.values(), *content.bank_packs.values(), *sections):
        if "icon" in entry:
            used.add(f'icons/{entry["icon"]}')
    for key, location in content.locations.items():
        used.add(f"locations/L{key}_pic")
        for quest in map(str, location["quests"]):
            if entry := content.quests.get(quest):
                used.add(f'quests/quest_{key}_{entry["object"]}_{entry["state"]}')
    for name in sorted(used):
        if not (PICTURES / f"{name}.svg").exists():
            fault("img", f"no picture {name}")


def check_chips(content):
    """What each kind of chip needs beside its row in ChipKinds.def."""
    looks = ElementTree.parse(ASSETS / "templates/Level/Playfield.xml").find("chips").attrib
    icons = read(ASSETS / "hud_chips.json")["chips"]
    on_board = "".join(path.read_text() for path in (ASSETS / "anim/chips").glob("*.json"))
    for name, table in (("Playfield.xml", looks), ("hud_chips.json", icons)):
        for kind in table.keys() - {chip.name for chip in CHIPS.values()}:
            fault(name, f"{kind} is no kind of chip")
    for kind, icon in icons.items():
        if not (PICTURES / f"{icon}.svg").exists():
            fault("hud_chips.json", f"no picture {icon} for {kind}")
    for chip in CHIPS.values():
        if chip.layer and chip.name not in looks:
            fault("Playfield.xml", f"no look for {chip.name}")
        if (chip.layer or chip.goal) and chip.name not in icons:
            fault("hud_chips.json", f"no icon for {chip.name}")
        # What holds several things isn't what an order counts, nor is one of their colours.
        if chip.goal > 1 and f'"{icons.get(chip.name)}"' in on_board:
            fault("hud_chips.json", f"{icons[chip.name]} isn't all that an order for {chip.name} counts")
        weights = content.propeller_weights.get(str(chip.number), {"weights": {}})["weights"]
        # Propellers seek what lies over a hidden goal.
        if chip.goal and chip.layer != "HIDDEN_BOTTOM" and not any(weights.values()):
            fault("propeller_weights", f"none for {chip.name} ({chip.number}): no propeller would fly to this goal")


class Board:
    """One section of a level: its cells by column and row."""

    def __init__(self, columns):
        self.width, self.height = len(columns), len(columns[0])
        self.cells = {(x, y): cell + [0] * (12 - len(cell)) for x, column in enumerate(columns)
                      for y, cell in enumerate(column) if cell is not None}

    def colour(self, x, y):
        kind = self.cells.get((x, y), [0])[0]
        return kind if kind in COLOURS else 0

    def has_match(self, x, y):
        colour = self.colour(x, y)

        def run(dx, dy):
            length = 0
            while self.colour(x + dx * (length + 1), y + dy * (length + 1)) == colour:
                length += 1
            return length

        squares = [[(x + i + a, y + j + b) for a in (0, 1) for b in (0, 1)] for i in (-1, 0) for j in (-1, 0)]
        return colour and (run(1, 0) + run(-1, 0) > 1 or run(0, 1) + run(0, -1) > 1
                           or any(all(self.colour(*cell) == colour for cell in square) for square in squares))


def boards_of(level):
    """The sections from the bottom one up, without the cells that wait above the board."""
    rows = list(zip(*(column[:level["h"]] for column in level["g"])))
    sections, start = [], 0
    for y, row in enumerate(rows):
        if make_levels.BORDER_CELL in row:
            if y > start:
                sections.append(rows[start:y])
            start = y + 1
        elif y == start and sections and not any(row):
            start = y + 1
    return [Board(list(zip(*section))) for section in [*sections, rows[start:]]]


def extent(kind, state, parameter):
    """The cells that a chip covers, seen from its own."""
    if kind in SLICERS:
        x, y = ((0, 1), (1, 0), (0, -1), (-1, 0))[state]
        return [(x * step, y * step) for step in range(parameter)]
    width, height = SIZES[kind]
    if not width or kind == KINDS["cashbox"]:
        size = parameter if width else state
        width, height = size & 255, size >> 8 & 255
    return [(i, j) for i in range(width) for j in range(height)]


def check_board(place, board):
    if board.width > MAX_WIDTH or board.height > MAX_HEIGHT:
        fault(place, f"{board.width} by {board.height} cells are too many")
    for (x, y), cell in board.cells.items():
        if not any(board.cells.get((x, above), [0] * 3)[FILL] for above in range(y, board.height)):
            fault(place, f"nothing fills the cell {x}, {y}")
        if board.has_match(x, y):
            fault(place, f"a match is ready at {x}, {y}")
        for kind_at, state_at in (COMMON, TOP, HIDDEN):
            kind, state = cell[kind_at], cell[state_at]
            for covered in ((x + i, y + j) for i, j in extent(kind, state, cell[PARAM])):
                if covered != (x, y) and board.cells.get(covered, [1] * 12)[kind_at]:
                    fault(place, f"the chip of kind {kind} at {x}, {y} has no room")


def check_level(level, steps):
    place = f'level {level["id"]}'
    boards = boards_of(level)
    falling = {kind for group in level["r"] for kind in group["c"]}
    if len(falling & set(COLOURS)) < 3:
        fault(place, "fewer than three colours fall")
    for index, board in enumerate(boards):
        check_board(place, board)
        goals = [goal for goal in level["t"] if (goal + [0] * 4)[3] == index]
        if not goals:
            fault(place, f"section {index} has no goal")
    if make_levels.needs_curves(level) and not level["wr"]["wr"]:
        fault(place, "it has no win-rate curves: run measure_levels.py")

    for number, step in enumerate(steps):
        touched = step.get("inter_tiles", {"positions": [], "mode": CLICK})
        cells = [(cell["x"], cell["y"]) for cell in touched["positions"]]
        shown = [(cell["x"], cell["y"]) for cell in step.get("show_tiles", [])]
        for kind in step.get("show_chips", []):
            need(place, KINDS, kind.lower(), "kind of chip called")
        if not boards[-1].cells.keys() >= {*shown, *(cells if touched["mode"] in (CLICK, SWAP) else [])}:
            fault(place, f"step {number} of the lesson points at a missing cell")
        elif number == 0 and touched["mode"] == SWAP:
            check_first_swap(place, boards[-1], *cells)


def check_first_swap(place, board, first, second):
    cells = board.cells
    if cells[first][0] in BOMBS and cells[second][0] in BOMBS:
        return
    cells[first], cells[second] = cells[second], cells[first]
    if not board.has_match(*first) and not board.has_match(*second):
        fault(place, "the first swap of the lesson makes no match")


def check_sections(content, last_level):
    """Each ten levels have a row that says how many tries they take together, and a league has one for its rounds."""
    sections, marks = content.win_rate_sections, content.levels_probs.values()
    for first in range(1, last_level + 1, 10):
        starts = [section["start"] for section in sections.values() if section.get("start", first + 1) <= first]
        if starts[-1:] != [first]:  # the game takes the last row that starts early enough
            fault("win_rate_sections", f'levels {first} to {first + 9} need a row with "start":{first} below the others,'
                                       " or they are dealt too many moves")
    rules = content.leagues["royal"]["rules"]
    hard_weights = {mark["weight"] for mark in marks if mark.get("hard")}
    for key, section in sections.items():
        if "start" in section:
            levels = range(section["start"], section["start"] + 10)
            counted = [mark.get("hard", False) for mark in marks
                       if mark["id"] in levels and not mark.get("bonus") and not mark.get("tutor")]
            if (section["cnt"], section["hard_cnt"]) != (counted.count(False), counted.count(True)):
                fault(f"win_rate_sections {key}", f"its ten levels are {counted.count(False)} easy ones (cnt) and"
                                                  f" {counted.count(True)} hard ones (hard_cnt), beside lessons and bonus levels")
        rounds = [rules[index % len(rules)] for index in range(section["cnt"] + section["hard_cnt"])]
        if "league" in section and section["hard_cnt"] != sum(weight in hard_weights for weight in rounds):
            fault(f"win_rate_sections {key}", "its league has more or fewer hard rounds, which would be dealt too easy or too hard")


def check_levels(content):
    levels = make_levels.read_output()
    if levels != make_levels.read_levels():
        fault("levels_split", "the drawings have changed: run make_levels.py")
    known = {str(level["id"]) for level in levels}
    for name in ("levels_probs", "tutors"):
        for key in content.tables[name]:
            need(name, known, key, "level")
    for key in sorted(known - content.levels_probs.keys(), key=int):
        fault("levels_probs", f"no row for level {key}: how hard it is, and whether leagues play it")
    check_sections(content, len(levels))
    for level in levels:
        check_level(level, content.tutors.get(str(level["id"]), {"tutors": []})["tutors"])


def check_groups(content):
    numbers = [str(group["id"]) for group in read(STATIC / "reg_groups.json").values()]
    groups = {number: STATIC / f"grp_{number}" for number in numbers}
    for key, rule in read(STATIC / "user_group.json").items():
        need(f"user_group {key}", groups, rule["set_grp"], "group")
    for folder in groups.values():
        settings = read(folder / "sett.json")
        if settings.keys() != content.sett.keys():
            fault(folder.name, "its settings have other keys than those of the first group")
        if content.items[str(settings["cmmnt_request_item"][1]["id"])].get("type") != "virtual_collection":
            fault(folder.name, "the team is asked for pieces that the tab of new pieces doesn't list")
        waits = [option["tm"] for option in settings["bonus_chest"]]
        if waits != sorted(set(waits), reverse=True):
            fault(folder.name, "bonus_chest: the first balloon that is due comes, so one that rests no longer than it never would")
        if settings["states_options"].keys() != content.states.keys():
            fault(folder.name, "states_options: in a state that isn't there adverts come without any pause")
        boosters = [entry["id"] for entry in settings["level_boosts"] + settings["game_boosts"]]
        for entry in settings["level_diff"]:
            if entry.get("item", boosters[0]) not in boosters:
                fault(folder.name, f'who wins a hard level gets item {entry["item"]}, and can use it nowhere')
        given = [entry["id"] for entry in settings["start_user_items"]]
        for item in content.items.values():
            if item.get("type") == "boost_ingame" and item["id"] not in given:
                fault(folder.name, f"the window that presents {item['#id']} has none to give")
    for folder in (STATIC, *groups.values()):
        files = {path.stem for path in folder.glob("*.json")} - {"files_crc"}
        if read(folder / "files_crc.json").keys() != files:
            fault(folder.name, "files_crc does not give a version to every file")


def main():
    content = Content()
    for check in (check_entries, check_items, check_drops, check_shop_and_bank, check_prices,
                  check_daily_chests, check_passes, check_collections, check_places, check_states,
                  check_languages, check_texts, check_pictures, check_chips, check_levels, check_groups,
                  check_saved_games):
        try:
            check(content)
        except KeyError as error:
            fault(check.__name__, f"it needs {error}, and finds nothing by this name")
        except Exception:
            if not faults:  # else one of them is why it can't go on
                raise
    print("\n".join(faults) or "The content fits together.")
    return 1 if faults else 0


if __name__ == "__main__":
    sys.exit(main())
