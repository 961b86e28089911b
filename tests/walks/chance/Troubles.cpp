/*
 * Invents troubles as text lines and causes them. choose() and chooseNext() only write a line;
 * cause() later reads its words and either tells the server to misbehave for some calls, changes
 * the club behind the game's back, or spoils the files and clock of the device. end() lifts what
 * would last, so that the game can recover. The words of a line must stand in the same order where
 * they are written and where they are read.
 */
#include "Troubles.h"

#include "game/building/Building.h"
#include "game/building/CBuilding.h"
#include "game/player/Player.h"
#include "game/strategy/CStrategy.h"
#include "game/team/Team.h"
#include "runtime/Numbers.h"

#include <algorithm>

using namespace runtime;
using server::Trouble;
namespace fs = std::filesystem;

// A file is first written beside its old version, with this ending. A folder of that name makes writing fail.
constexpr auto BESIDE = ".new";
// Refusals whose texts contain no figures, which a trouble doesn't know.
constexpr const char* CODES[] { "achievements.notReached", "auctions.bidTooLow", "auctions.finished",
    "auctions.willRetire", "building.finished", "building.levelMax", "building.noBuilder", "building.notFound",
    "building.reservedPosition", "building.underConstruction", "challenge.notFound", "challenge.tooSoon",
    "force_reboot", "gears.notFound", "guild.full", "guild.hasGuild", "guild.invitedHasGuild", "guild.lackPoints",
    "guild.nameEmpty", "guild.nameTaken", "guild.noBuilding", "guild.noGuild", "guild.noRight", "guild.notFound",
    "guild.notMember", "guild.private", "guild.war.closed", "guild.war.defeated", "guild.war.noAttackLeft",
    "guild.war.notFighting", "guild.war.running", "hcup.noHCup", "hcup.notFinished", "lackHeals", "lackMoney",
    "lackMoneyMax", "lackPremium", "lackRecruiterPoints", "match.expired", "match.finished", "match.noMatchLeft",
    "match.notStarted", "match.running", "payment.invalidReceipt", "player.caracMax", "player.injured",
    "player.minPlayers", "player.notFound", "request.invalidData", "serverIsLoading", "session_expired", "shop.soldOut",
    "strategy.lastGroup", "strategy.notFound", "strategy.tooLate", "team.nameEmpty", "team.nameTaken", "team.notFound",
    "team.salariesTooSoon", "tournament.badCode", "tournament.badSize", "tournament.full", "tournament.noTournament",
    "training.noPlayer", "training.noPoint", "training.running", "unknownError", "worldcup.oneTeam",
    "worldcup.playing" };

std::string Troubles::choosePath(Dice& dice) const
{
    // Half of the troubles hit whichever call comes next. The others wait for one certain call,
    // which may not come for a long time.
    if (dice.below(2))
        return "any";
    std::vector<std::string> paths;
    for (const auto& [name, call] : _device.host().calls())
        paths.emplace_back(call.path);
    return dice.oneOf(paths);
}

std::string Troubles::choose(Dice& dice) const
{
    static constexpr const char* STATUS[] { "302", "404", "500", "503" };
    static constexpr const char* CLOCK[] { "-86400s", "-3600s", "-5s", "600s", "3600s", "86400s" };
    const auto path = choosePath(dice), times = " " + std::to_string(1 + dice.below(4));
    // All the lines are built and then one is drawn, so each choice throws the dice for the
    // others, too. The delay of "late" lies between 500ms and 25499ms, and most troubles last for
    // 1 to 4 calls.
    const std::string troubles[] { "refuse " + path + " " + dice.oneOf(CODES) + times,
        "late " + path + " " + std::to_string(500 + dice.below(25000)) + "ms" + times, "cut " + path + times,
        "nonsense " + path + times, "never " + path + " 1", "status " + path + " " + dice.oneOf(STATUS) + times, "down",
        "up", "expire", "elsewhere " + std::to_string(dice.below(1000)), "full",
        "damage " + std::to_string(dice.below(4)), std::string("clock ") + dice.oneOf(CLOCK) };
    // One weight for each line above, in the same order. They sum to 17, so a refusal has 3
    // chances in 17. The assertion notices a missing weight but not a swapped one.
    static constexpr double WEIGHTS[] { 3, 2, 1, 1, 1, 1, 2, 1, 2, 1, 0.5, 0.5, 1 };
    static_assert(std::size(WEIGHTS) == std::size(troubles));
    return "trouble " + troubles[dice.weigh(WEIGHTS)];
}

std::string Troubles::chooseNext(Dice& dice)
{
    // These are meant for the decision that follows, so they name no certain call, and those that
    // count calls have small numbers.
    static constexpr const char* NEXT[] { "cut any 1", "cut any 3", "cut any 9", "never any 1", "never any 2",
        "status any 500 1", "nonsense any 1", "late any 4s 2", "down", "expire", "refuse any unknownError 1",
        "refuse any session_expired 1", "refuse any serverIsLoading 1" };
    return std::string("trouble ") + dice.oneOf(NEXT);
}

void Troubles::cause(const Walk::Words& words)
{
    // Player::perform() has removed the word "trouble", so "trouble refuse any lackMoney 2"
    // arrives as refuse, any, lackMoney, 2. An unknown word ends in the exception below, which
    // perform() reports.
    const auto& what = words.at(0);
    auto& host = _device.host();
    const auto path = [&] { return words.at(1) == "any" ? std::string() : words.at(1); };
    // The number of calls stands at 3 where a code, delay or status comes before it, and at 2
    // otherwise.
    const auto number = [&](std::size_t at) { return toInt(parseFloat(words.at(at))); };
    if (what == "refuse")
        host.cause({ .path = path(), .times = number(3), .code = words.at(2) });
    else if (what == "late")
        host.cause({ .path = path(), .times = number(3), .late = Walk::span(words.at(2)) });
    else if (what == "cut")
        host.cause({ .path = path(), .times = number(2), .reply = Trouble::Cut });
    else if (what == "nonsense")
        host.cause({ .path = path(), .times = number(2), .reply = Trouble::Malformed });
    else if (what == "never")
        host.cause({ .path = path(), .times = number(2), .reply = Trouble::None });
    else if (what == "status")
        host.cause({ .path = path(), .times = number(3), .status = number(2) });
    else if (what == "down")
        host.goDown();
    else if (what == "up")
        host.goUp();
    else if (what == "expire")
        host.endSessions();
    else if (what == "elsewhere")
        playElsewhere(std::size_t(number(1)));
    else if (what == "full")
        blockWrites();
    else if (what == "damage")
        _device.whileClosed([&] { damage(number(1)); });
    else if (what == "clock")
        _device.shiftClock(Walk::span(words.at(1)));
    else
        throw std::runtime_error("no such trouble");
}

void Troubles::end()
{
    // A guest leaves the server as it is and only frees the files.
    if (!_device.isGuest()) {
        _device.host().endTroubles();
        _device.host().goUp();
    }
    // Other devices began as a copy of this one, so their blocked files are freed, too.
    Files blocked;
    // The folders are collected first and removed afterwards, since removing entries while the
    // iterator walks over them could upset it. Files that damage() has spoiled stay as they are.
    for (const auto& entry : fs::recursive_directory_iterator(_device.storage().path().parent_path()))
        if (entry.is_directory() && entry.path().extension() == BESIDE)
            blocked.push_back(entry.path());
    for (const auto& path : blocked)
        fs::remove(path);
}

Troubles::Files Troubles::files() const
{
    Files files;
    const auto folder = _device.storage();
    // The iterator would throw if the folder doesn't exist yet, so then there are simply no files.
    if (folder.exists())
        for (const auto& entry : fs::recursive_directory_iterator(folder.path()))
            if (entry.is_regular_file())
                files.push_back(entry.path());
    // Copies of the same file are put beside each other, whatever stands before their names.
    std::ranges::sort(files, {}, [](const fs::path& file) {
        // Sorts by what follows the last dot of the name without its ending: "a.club.dat" and
        // "b.club.dat" both give "club" and become neighbours. A name without a dot stays whole,
        // because npos + 1 is 0. The full path decides between equal names, so the order is the
        // same each time.
        const auto name = file.stem().string();
        return std::pair(name.substr(name.rfind('.') + 1), file);
    });
    return files;
}

void Troubles::blockWrites()
{
    // For "club.dat" this makes a folder "club.dat.new", where the new version would have to be
    // written. Only files that exist now are blocked, and their old contents stay readable.
    // Blocking twice does no harm, as an existing folder isn't an error.
    for (const auto& file : files())
        fs::create_directory(fs::path(file) += BESIDE);
}

// Damages every second file, so that one of every two copies stays sound.
void Troubles::damage(int how)
{
    // The number decides two things: its remainder by 2 which half of the files is hit, its
    // remainder by 3 how. 0 halves the files at even positions, 1 empties those at odd ones, 2
    // overwrites the even ones with a few bytes, and 3 halves the odd ones. That a sound copy
    // remains depends on the order from files().
    std::size_t at = 0;
    for (const auto& file : files()) {
        if (at++ % 2 != std::size_t(how % 2))
            continue;
        if (how % 3 == 0)
            fs::resize_file(file, fs::file_size(file) / 2);
        else
            std::ofstream(file, std::ios::trunc) << (how % 3 == 1 ? "" : "\x0a\x0b\x01\xff\xff\xff\xff\xff\x01\x02");
    }
}

void Troubles::playElsewhere(std::size_t what)
{
    // Must be the length of the list below, as one number chooses both the call and what it is
    // about. 37 gives 37 % 14 = 9, which is "DELETE /players", and 37 / 14 = 2, which is the third
    // player if there are that many.
    constexpr std::size_t CALLS = 14;
    auto* const game = _device.game();
    // Without a loaded game there is no member to act for and no list to choose from.
    if (!game)
        return;
    // The remainder keeps the index within the list. An empty list gives the id 0 instead of a
    // division by zero.
    const auto oneOf
        = [&](const auto& all, auto id) { return all.empty() ? 0 : (*all[what / CALLS % all.size()]).*id; };
    const Value player { { "playerId", oneOf(game->team->players, &game::Player::playerId) } };
    const Value building { { "buildingId", oneOf(game->cbuilding->buildings, &game::Building::buildingId) } };
    const Value plan { { "groupId", oneOf(game->cstrategy->groups, &game::StrategyGroup::groupId) } };
    const Value none = Value::record();
    const std::pair<const char*, Value> calls[CALLS] { { "POST /teams/heals", { { "heals", 10 } } },
        { "POST /teams/builders", none }, { "POST /teams/salaries", { { "moral", 50 } } },
        { "POST /teams/money", { { "money", 1000 } } },
        { "POST /teams/edit", { { "name", "Elsewhere" }, { "country", "fr" } } }, { "POST /guilds/leave", none },
        { "POST /tournaments/leave", none }, { "POST /tournaments", none }, { "POST /matches", none },
        { "DELETE /players", player }, { "POST /buildings", building }, { "POST /buildings/accelerate", building },
        { "DELETE /buildings", building }, { "DELETE /strategy/group", plan } };
    const auto& [name, fields] = calls[what % CALLS];
    try {
        // Acts on the server as the same member, without the game taking part. Sessions end only
        // once the call has been accepted, since a refusal jumps past that line.
        _device.host().callAs(game->memberId(), name, fields);
        _device.host().endSessions();
    } catch (const server::Refusal&) {
        // The manager can't pay, or has done it already.
    }
}
