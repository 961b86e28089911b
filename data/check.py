#!/usr/bin/python3
"""Reports which texts are missing, where the languages differ, and what is wrong with the tables."""
import json, re, sys
from collections import Counter
from pathlib import Path

HERE = Path(__file__).parent
FILTERS = {"", "Number", "NumberShort", "Time", "Place", "Percent", "Premium", "Money", "Fans", "Heals", "RecruiterPoints", "Lang"}
# The game looks for the texts of names and error codes under these prefixes.
PLACES = ["", "error.", "lib.error.", "message.type.", "lib.chat.events."]
KINDS = {bool: "flag", int: "number", float: "number", str: "text", list: "list", dict: "record"}
# For each language, misprints that no text may have.
MISPRINTS = {"en": r"\s[:;!?]", "fr": r"[\w)}»][:;!?]|'"}
READ = {
    "config.json": {
        "number": """sharedVersion ratingLevel auctionsQualityMin cacheMaxAge pollingDelay chatPollingDelay auctionsPollingDelay pushMatchDelay
            chatCacheLength cars matchCars matchCarsDelay birdsDelayMin birdsDelayMax""",
        "text": "serverId fbGraphPrefix fbPublicVersion",
        "flag": "ranking sound",
        "list": "replaySpeeds ads countries",
        "record": "guildWar maxLengths builds videos offerwall items"},
    "data.json": {
        "number": "buildingMaxCost buildingSkinPow buildingSkinRate buildingSkinBase caracMaxPow caracMaxRate caracMaxBase",
        "text": "tournamentRewardType guildWarRewardType",
        "list": """positionPrices buildingCosts buildingTypes banks builderPremiumCosts trainingTypes strategyCaracs gears gearPrices leagueRewards
            tournamentRewards cupRewards matchmakerMoneyRewards matchmakerSpectatorRewards achievements strategyData""",
        "record": """data newClub news tournamentEvent healPremiumCosts recruiterPointsPremiumCosts trainableCaracs strategyCaracsByPost strategyDataRanges defaultStrategy
            usStrategies usRealStrategies"""}}


def load(name):
    def record(pairs):
        twice = [key for key, times in Counter(key for key, _ in pairs).items() if times > 1]
        if twice:
            raise ValueError(f"{name} has twice: {', '.join(twice)}")
        return dict(pairs)
    return json.loads((HERE / name).read_text(), object_pairs_hook=record)


def asked_by_code(texts):
    """Dotted names in the code that begin like a text or an error. A name that ends in a point begins a longer key."""
    families = {key.removeprefix(place).split(".")[0] for key in texts for place in ("", "error.", "lib.error.") if key.startswith(place)}
    for folder in ("src", "server"):
        for path in sorted((HERE.parent / folder).rglob("*.*")):
            code = re.sub(r"\b(dialogSizes|classNames)\b[^;]*;", "", path.read_text()) if path.suffix in (".h", ".cpp") else ""  # dialogs have dotted names too
            for name in re.findall(r'"([a-z]\w*(?:\.\w+)+\.?)"', code):
                if name.split(".")[0] in families and not re.search(r"\.(png|json|amf|xml|mp3|txt)$", name):
                    yield name, path.name


def colons_in_code():
    """Files that put a colon behind a text. The colon belongs to the language: LangUtils::label knows how it is written."""
    for path in sorted((HERE.parent / "src").rglob("*.cpp")):
        if re.search(r"""\bt\((?:[^()]|\([^()]*\))*\) \+ ":""", path.read_text()):
            yield f"{path.name} puts a colon behind a text itself"


def asked_by_data(config, data):
    figures = ["age", "quality", "salary", "moral", "energy", "energySpeed", "trainingSpeed", *sum(data["trainableCaracs"].values(), [])]
    asked = {
        "building.type.{}.name": [kind["type"] for kind in data["buildingTypes"]],
        "building.type.{}.description": [kind["type"] for kind in data["buildingTypes"]],
        "gears.type.{}": [kind["type"] for kind in data["gears"]],
        "training.type.{}": [kind["type"] for kind in data["trainingTypes"]],
        "achievements.{}.title": [kind["type"] for kind in data["achievements"]],
        "achievements.{}.description": [kind["type"] for kind in data["achievements"]],
        "player.carac.{}": figures + [carac for kind in data["gears"] for level in kind["levels"] for carac in level],
        "help.player.carac.{}": figures,
        "strategy.type.{}": [*data["usStrategies"], *data["usRealStrategies"]],
        "strategy.carac.{}": filter(None, ["match", *data["strategyData"]]),
        "lib.countries.{}": config["countries"],
        "team.carac.{}": [data["guildWarRewardType"], data["tournamentRewardType"]]}
    yield from ((key.format(name), "the tables") for key, names in asked.items() for name in names)


def text_faults(config, data):
    languages = {path.stem: load(f"lang/{path.name}") for path in sorted((HERE / "lang").glob("*.json"))}
    english = languages["en"]
    for language, texts in languages.items():
        yield from (f"{language}: no {key}" for key in english.keys() - texts.keys())
        yield from (f"{language}: {key} is in no other language" for key in texts.keys() - english.keys())
        for key in english.keys() & texts.keys():
            # each language may write numbers and places in its own way
            holes = [{(name, filter and re.sub("^(Number|Place)$", "", filter)) for name, filter in re.findall(r"{([\w.]+)(?::(\w+))?}", table[key])}
                     for table in (english, texts)]
            if holes[0] != holes[1] or {name for _, name in holes[1]} - FILTERS or re.sub(r"{[\w.]+(:\w+)?}", "", texts[key]).count("{"):
                yield f"{language}: the placeholders of {key}"
            if re.search(MISPRINTS.get(language, "(?!)"), re.sub(r"{[\w.]+(:\w+)?}", "x", texts[key])):
                yield f"{language}: the space before a mark in {key}"
            if not texts[key]:
                yield f"{language}: {key} is empty"
    for name, where in {*asked_by_code(english), *asked_by_data(config, data)}:
        if not any(key.startswith(place + name) if name.endswith(".") else place + name in english for place in PLACES for key in (english if name.endswith(".") else "-")):
            yield f"no text {name}, asked for by {where}"


def table_faults(name, table):
    wanted = {key: kind for kind, keys in READ[name].items() for key in keys.split()}
    yield from (f"{name}: {key} is no {wanted[key]}" for key in wanted if KINDS.get(type(table.get(key))) != wanted[key])
    yield from (f"{name}: nobody reads {key}" for key in table.keys() - wanted.keys())


def faults():
    config, data = load("config.json"), load("data.json")
    yield from table_faults("config.json", config)
    yield from table_faults("data.json", data)
    yield from (f"data.json: {key} is no number" for key, value in data["data"].items() if KINDS[type(value)] != "number")
    for table in ("usStrategies", "usRealStrategies"):
        yield from (f"{table}: {key} has {len(places)} players" for key, places in data[table].items() if len(places) != data["data"]["NB_PLAYERS"])
    buildings = sum(len(kind["max"]) for kind in data["buildingTypes"])
    plots = data["data"]["buildingFreePosition"] + len(data["positionPrices"])
    if buildings != plots:
        yield f"data.json: a club may have {buildings} buildings on {plots} plots"
    yield from text_faults(config, data)
    yield from colons_in_code()


if __name__ == "__main__":
    found = sorted(faults())
    print(*found, f"{len(found)} faults", sep="\n")
    sys.exit(bool(found))
