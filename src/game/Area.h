#pragma once

namespace game {

// Parts of the game's data, as flags that can be combined: Area::Matches | Area::War.
struct Area {
    enum : unsigned {
        None = 0,
        Account = 1 << 0, // includes the premium currency
        Team = 1 << 1,
        Buildings = 1 << 2,
        Plans = 1 << 3,
        Matches = 1 << 4,
        Challenges = 1 << 5,
        League = 1 << 6,
        Cup = 1 << 7,
        Tournament = 1 << 8,
        WorldCup = 1 << 9,
        Nations = 1 << 10, // auctions of national teams
        Players = 1 << 11, // auctions of players
        Gears = 1 << 12, // offers of gear
        Guild = 1 << 13,
        War = 1 << 14,
        Chat = 1 << 15,
        Achievements = 1 << 16,
    };
};

using Areas = unsigned;

}
