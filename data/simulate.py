#!/usr/bin/python3
"""Plays a club for a year by the tables here, and prints how it grows: simulate.py [VISITS A DAY]"""
import heapq, json, sys
from collections import namedtuple
from pathlib import Path

TABLES = json.loads((Path(__file__).parent / "data.json").read_text())
DATA, TYPES = TABLES["data"], {kind["type"]: kind for kind in TABLES["buildingTypes"]}
DAY = 24
SEASON = 13 * DAY
MARKS = {"10 min": 1 / 6, "1 hour": 1, "1 day": DAY, "3 days": 3 * DAY, "1 week": 7 * DAY, "1 month": 30 * DAY,
         "3 months": 91 * DAY, "6 months": 182 * DAY, "1 year": 365 * DAY}
Row = namedtuple("Row", "after stadium buildings levels works hourly money capacity next fans blocked")


def step(index):
    costs = TABLES["buildingCosts"]
    return costs[index] if index < len(costs) else (index - len(costs) + 1) / 2 * TABLES["buildingMaxCost"] + costs[-1]


def hours(kind, level):
    return step(int((level - 1) * kind["timeRate"] + kind["timeBase"])) / DATA["buildingSpeed"] / 60


def cost(kind, level):
    index = int((level - 1) * kind["costRate"] + kind["costBase"])
    price = 2 * ((index + 2) // 2) ** 2 * int(step(index))
    unit = 10 ** (len(str(price)) - 2) if price > 100 else 1
    return price // unit * unit


def value(kind, level):
    if not level:
        return 0
    if kind["type"] == "bank" and level <= len(TABLES["banks"]):
        return TABLES["banks"][level - 1]
    return level ** kind["valuePow"] * kind["valueRate"] + kind["valueBase"]


def production(kind, level):
    return (level ** kind["productionPow"] * kind["productionRate"] + kind["productionBase"]) * DATA["buildingSpeed"] if level and "productionRate" in kind else 0


def salaries(now):
    """Half of the most for 27 players, who have about half of what their league allows. The club rises every season."""
    level = min(1 + now // SEASON, len(TABLES["leagueRewards"]))
    quality = (level ** TABLES["caracMaxPow"] * TABLES["caracMaxRate"] + TABLES["caracMaxBase"]) / 2
    return 27 * DATA["maxSalaryRate"] * quality ** DATA["maxSalaryPow"] / 2


class Club:
    """Builds the cheapest thing that it may. It buys nothing but a second builder."""

    def __init__(self):
        start = TABLES["newClub"]
        self.money, self.builders, self.fans = start["money"], start["builders"], start["spectators"]
        if start["premium"] >= 40:
            self.builders += 1
        self.slots, self.buildings, self.works, self.seen = DATA["buildingFreePosition"], [], [], 0
        self.works_done, self.blocked = 0, 0

    def levels(self, name):
        return [level for kind, level in self.buildings if kind["type"] == name]

    def stadium(self):
        return max(self.levels("stadium"), default=0)

    def total(self, name):
        return sum(value(TYPES[name], level) for level in self.levels(name))

    def capacity(self):
        banks = self.total("bank")
        return banks + (DATA["moneyCapacityBase"] if banks < DATA["moneyCapacityBaseThreshold"] else 0)

    def hourly(self):
        return sum(production(*building) for building in self.buildings)

    def visit(self, now):
        while self.works and self.works[0][0] <= now:
            _, index = heapq.heappop(self.works)
            self.buildings[index][1] += 1
        away = now - self.seen
        self.seen = now
        earned = sum(min(production(*b) * away, value(*b)) for b in self.buildings if production(*b))
        # a home match every other day and two challenges a day
        earned += away / DAY * (min(self.fans, self.total("stadium")) * max(self.total("ticket"), 1) * .5 + 2 * self.fans + self.total("finance") - salaries(now))
        self.fans += away / DAY * (30 + self.fans * .02) if self.fans < self.total("stadium") else 0
        self.money = max(min(self.money + earned, self.capacity()), 0)
        while self.build(now):
            pass

    def choices(self):
        busy = {index for _, index in self.works}
        for index, (kind, level) in enumerate(self.buildings):
            if index not in busy and level < kind["levelMax"] and (kind["type"] == "stadium" or level < self.stadium() + 2):
                yield cost(kind, level + 1), index
        if len(self.buildings) < self.slots:
            for kind in TYPES.values():
                if len(self.levels(kind["type"])) < sum(level <= self.stadium() for level in kind["max"]):
                    yield cost(kind, 1), kind

    def build(self, now):
        allowed = sum(sum(level <= self.stadium() for level in kind["max"]) for kind in TYPES.values())
        if len(self.buildings) == self.slots < allowed:
            price = TABLES["positionPrices"][self.slots - DATA["buildingFreePosition"]]
            if price <= self.money:
                self.money -= price
                self.slots += 1
                return True
        choices = sorted(self.choices(), key=lambda choice: choice[0])
        if choices and choices[0][0] > self.capacity():
            self.blocked += 1                                      # even the cheapest work costs more than it can hold
        if len(self.works) >= self.builders or not choices or choices[0][0] > self.money:
            return False
        price, what = choices[0]
        self.money -= price
        if isinstance(what, dict):
            self.buildings.append([what, 0])
            what = len(self.buildings) - 1
        kind, level = self.buildings[what]
        heapq.heappush(self.works, (now + hours(kind, level + 1), what))
        self.works_done += 1
        return True


def play(visits):
    """The club at each mark of its first year."""
    club, now, rows = Club(), 0, []
    for name, end in MARKS.items():
        while now < end:
            club.visit(now)
            now += 1 / 60 if now < 1 else DAY / visits
        levels = [level for _, level in club.buildings]
        rows.append(Row(name, club.stadium(), len(levels), sum(levels), club.works_done, int(club.hourly()), int(club.money), club.capacity(),
                        min((price for price, _ in club.choices()), default=0), int(club.fans), club.blocked))
    return rows


if __name__ == "__main__":
    rows = play(int(sys.argv[1]) if len(sys.argv) > 1 else 6)
    for row in [Row._fields, *rows]:
        print(*(f"{cell:>10}" for cell in row))
