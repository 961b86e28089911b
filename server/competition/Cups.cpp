/*
 * Runs a tournament in which groups of four play first and the two best of each go on to knockout
 * rounds. The parameterless advance() creates the cup of the manager's league season once it is
 * due, then pays the club when the cup has ended. Cups move on when they are looked at: current()
 * and of() read the stored cup, play what is due and store the result. A record for each club
 * leads to its cup until leave() pays the reward and removes that record.
 */
#include "server/competition/Cups.h"

#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/club/NewClub.h"
#include "server/office/Inbox.h"
#include "server/office/Office.h"
#include "server/office/Rivals.h"
#include "server/store/Store.h"

#include <algorithm>
#include <bit>

namespace server {

using core::WRITTEN;

constexpr auto KIND = "cup", MEMBER = "cupOf";
// The number of groups must be a power of two, since the ranks and the end of the cup are derived
// from its trailing zero bits. An invited field has 8 * 4 = 32 clubs.
constexpr std::size_t GROUPS = 8, GROUP_CLUBS = 4;
// Time between the start of a league season and the first cup matches, which lie between two league matches.
constexpr double FIRST_MATCH = 5 * Time::DAY + 14 * Time::HOUR;
constexpr double ANNOUNCED = Time::DAY; // a cup is announced this long before its start
constexpr int PRIZE_PLAYER = 1'600'000'000; // first id of the players who are prizes

const Fields& Cup::fields() const
{
    static const Fields fields {
        { "cupId", &Cup::cupId, WRITTEN },
        { "level", &Cup::level, WRITTEN },
        { "matchType", &Cup::matchType, WRITTEN },
        { "startTime", &Cup::startTime, WRITTEN },
        { "groups", &Cup::groups, WRITTEN },
        { "rounds", &Cup::rounds, WRITTEN },
    };
    return fields;
}

// The first group stands for all of them, as they start together and are equally large. The cup
// must have its groups by then.
double Cup::knockoutTime() const { return startTime + groups.front()->days() * Time::DAY; }
// Rank of a club that didn't get past its group. With 8 groups, 16 clubs enter 4 rounds, whose
// losers rank 4, 3, 2 and 1, so this returns 3 + 2 = 5. The winner has rank 0.
int Cup::lastRank() const { return std::countr_zero(groups.size()) + 2; }
// The id of the first group match, so it can be read only after the groups are drawn. The prize is
// derived from it.
int Cup::seed() const { return groups.front()->matches.front(); }
// Each knockout round takes a day: last rank 5 means 4 rounds, so 4 days.
double Cup::endTime() const { return knockoutTime() + (lastRank() - 1) * Time::DAY; }

// The number of teams must be a multiple of GROUP_CLUBS, or the loop would step past the end.
// Consecutive clubs form a group, so the caller decides who meets whom.
Ref<Cup> Cups::create(
    std::string cupId, const std::vector<int>& teams, int level, double startTime, Fixture::Type matchType)
{
    const auto cup = make<Cup>();
    cup->cupId = std::move(cupId);
    cup->level = level;
    cup->matchType = matchType;
    cup->startTime = startTime;
    for (auto first = teams.begin(); first != teams.end(); first += GROUP_CLUBS) {
        const auto& group = cup->groups.emplace_back(make<Season>());
        group->startTime = startTime;
        group->teams.assign(first, first + GROUP_CLUBS);
        League(_office).draw(*group, matchType, startTime);
    }
    auto& store = _office.store();
    for (const int teamId : teams)
        store.save(MEMBER, teamId, cup->cupId);
    store.save(KIND, cup->cupId, *cup);
    return cup;
}

Ref<Cup> Cups::current(const std::string& cupId)
{
    const auto cup = _office.store().read<Cup>(KIND, cupId);
    if (cup)
        advance(*cup);
    return cup;
}

Ref<Cup> Cups::of(int teamId)
{
    const Value cupId = _office.store().load(MEMBER, teamId);
    return cupId.isText() ? current(std::string(cupId.text())) : nullptr;
}

Rounds Cups::roundsOf(Cup& cup) const
{
    return { _office, cup.rounds, Fixture::Type(cup.matchType), cup.knockoutTime() };
}

// Stores the cup only if something has changed. The knockout draw needs the final tables of all
// groups, so until then a call leaves the cup as it is.
void Cups::advance(Cup& cup)
{
    auto rounds = roundsOf(cup);
    if (cup.rounds.size()) {
        if (!rounds.advance())
            return;
    } else {
        // The draw may take place up to a day before the first knockout match, so that the pairs
        // are known in advance.
        if (cup.knockoutTime() - Time::DAY > _office.now)
            return;
        League league(_office);
        std::vector<int> firsts, seconds;
        for (const auto& group : cup.groups) {
            if (!std::ranges::all_of(Fixtures(_office).current(group->matches), &Fixture::played))
                return;
            const auto table = league.table(*group);
            firsts.push_back(table[0].teamId);
            seconds.push_back(table[1].teamId);
        }
        // Clubs of the same group can only meet again in the final.
        std::vector<int> teams;
        // With groups 0 and 1, the first pass adds the winner of 0 and the second of 1, the other
        // pass the winner of 1 and the second of 0. Each group's two clubs thus end up in
        // different halves of the list.
        for (const std::size_t odd : { 0, 1 })
            for (std::size_t group = 0; group < firsts.size(); group += 2) {
                teams.push_back(firsts[group + odd]);
                teams.push_back(seconds[group + 1 - odd]);
            }
        rounds.draw(teams);
        // The result doesn't matter here, since the draw itself has to be stored.
        rounds.advance();
    }
    _office.store().save(KIND, cup.cupId, cup);
}

// Searches from the latest round back, so the first match found is the club's last one. Returns
// nothing while the club can still play on, or before the knockout draw.
std::optional<int> Cups::rankOf(int teamId, Cup& cup) const
{
    const auto rounds = roundsOf(cup);
    for (auto round = cup.rounds.size(); round-- > 0;) {
        const auto match = rounds.matchOf(teamId, round);
        if (!match)
            continue;
        if (!match->played || (match->winner() == teamId && match->step > 1))
            return {};
        // The step is 1 in the final and doubles with each earlier round: a loser at step 4 gets 2
        // + 1 = 3, the loser of the final 1.
        return match->winner() == teamId ? 0 : std::countr_zero(unsigned(match->step)) + 1;
    }
    // A club without a knockout match was eliminated in its group, which is certain only after the
    // draw.
    return cup.rounds.size() ? std::optional(cup.lastRank()) : std::nullopt;
}

Value Cups::describe(Cup& cup)
{
    League league(_office);
    Fixtures fixtures(_office);
    Value groups = Value::list(), knockout = Value::list();
    for (const auto& group : cup.groups) {
        Value json = league.describe(*group);
        // Groups of a cup have no promotion.
        json.remove("level");
        json.remove("maxLevel");
        json.set("matchs", fixtures.describe(fixtures.current(group->matches))["matches"]);
        groups.push(json);
    }
    for (std::size_t round = 0; round < cup.rounds.size(); ++round)
        for (const auto& match : roundsOf(cup).matches(round))
            knockout.push(fixtures.describe(*match));
    const auto clubs = cup.groups.size() * GROUP_CLUBS;
    return { { "leagues", groups }, { "cup", knockout }, { "membersNb", clubs }, { "membersMax", clubs },
        { "level", cup.level }, { "rewards", rewards(cup.level, cup.seed()) },
        { "canLeave", rankOf(_office.club->teamId, cup).has_value() }, { "endTime", cup.endTime() } };
}

// Each group gets one club of the next higher level, and the rest are of the same level as the manager's club.
std::vector<int> Cups::invite(int level, int seed) const
{
    const Rivals rivals(_office);
    const int own = _office.club->teamId;
    const auto better = rivals.find(level + 1, GROUPS, { own }, seed);
    auto excluded = better;
    excluded.push_back(own);
    // One place is left for the manager's club: 8 * 3 - 1 = 23 others. Excluding the clubs found
    // before keeps a club from being in the cup twice.
    auto equals = rivals.find(level, GROUPS * (GROUP_CLUBS - 1) - 1, excluded, seed);
    // The game shows the first group first, so the manager's club is in it.
    equals.insert(equals.begin(), own);
    std::vector<int> teams;
    for (std::size_t group = 0; group < GROUPS; ++group) {
        teams.push_back(better[group]);
        // Group 2, for example, takes the equals from 6 to 8.
        const auto first = equals.begin() + std::ptrdiff_t(group * (GROUP_CLUBS - 1));
        teams.insert(teams.end(), first, first + (GROUP_CLUBS - 1));
    }
    return teams;
}

void Cups::addTo(Value& club)
{
    const int own = _office.club->teamId;
    const bool isIn = bool(of(own));
    club.set("inHCup", isIn);
    // Set before the early return, so the field is there even without a cup to announce.
    club.set("hcupTime", nullptr);
    const auto season = League(_office).last(own);
    if (isIn || !season || season->level < _office.rules.data("cupLevel"))
        return;
    const double start = season->startTime + FIRST_MATCH;
    if (start > _office.now && start - ANNOUNCED <= _office.now)
        club.set("hcupTime", start);
}

// Returns when the manager's cup next needs attention, or infinity if it won't. This only reads
// the stored cup and doesn't advance it.
double Cups::nextTime() const
{
    const int own = _office.club->teamId;
    const auto season = League(_office).last(own);
    if (!season || season->level < _office.rules.data("cupLevel"))
        return INFINITY;
    const auto cup = _office.store().read<Cup>(KIND, season->leagueId);
    if (!cup)
        return season->startTime + FIRST_MATCH;
    const bool isIn = _office.store().load(MEMBER, own).isText();
    // The next round to draw starts one day later for each round that exists: with 2 rounds, two
    // days after the knockout begins.
    return isIn ? cup->knockoutTime() + double(cup->rounds.size()) * Time::DAY : INFINITY;
}

void Cups::advance()
{
    const int own = _office.club->teamId;
    const auto season = League(_office).last(own);
    if (!season || season->level < _office.rules.data("cupLevel"))
        return;
    const double start = season->startTime + FIRST_MATCH;
    if (start > _office.now)
        return;
    const auto cupId = std::to_string(season->leagueId);
    auto cup = current(cupId);
    if (!cup) {
        create(cupId, invite(season->level, season->leagueId), season->level, start);
        // A cup may be created long after its start, so it is read again to catch up with the
        // matches due since.
        cup = current(cupId);
    }
    // Checking the membership keeps a club that has left from being paid again.
    if (cup->endTime() <= _office.now && of(own))
        leave(*cup);
}

void Cups::leave(Cup& cup)
{
    const int own = _office.club->teamId;
    // A club that has no rank yet is paid as if it had gone out in its group.
    const int rank = rankOf(own, cup).value_or(cup.lastRank());
    payOut(rank, cup.level, cup.seed(), "hcup.rewards", std::min(cup.endTime(), _office.now));
    _office.store().remove(MEMBER, own);
}

Ref<Player> Cups::prize(int level, int seed) const
{
    Dice dice(seed);
    const auto player = createPlayer(_office.rules, dice, dice.pick(_office.rules.posts()), level + 2, _office.now);
    // Ids stay within the range of int for seeds up to 547,483,647.
    player->playerId = PRIZE_PLAYER + seed;
    return player;
}

Value Cups::rewards(int level, int seed) const
{
    const Value& bases = _office.rules["tournamentRewards"];
    // Levels beyond the table use its nearest entry, so the table needs at least one.
    const double base = bases[std::clamp(level, 1, int(bases.size())) - 1].number(0);
    Value rewards = Value::record();
    int rank = 0;
    // Each reward is a copy, as the changes below must not reach the rules.
    for (Value reward : _office.rules["cupRewards"].items()) {
        reward.set("money", reward["money"].number(0) * base);
        if (!rank)
            reward.set("player", prize(level, seed)->toJSON());
        rewards.set(std::to_string(rank++), reward);
    }
    return rewards;
}

void Cups::payOut(int rank, int level, int seed, std::string_view letter, double time)
{
    auto& club = *_office.club;
    Value reward = rewards(level, seed)[std::to_string(rank)];
    club.money += reward["money"].number(0);
    club.heals += toInt(reward["heals"].number(0));
    club.recruiterPoints += toInt(reward["recruiterPoints"].number(0));
    _office.earnGems(toInt(reward["premium"].number(0)));
    // Only rank 0 has a player. He is created again from the same seed, and the letter names his
    // post in place of his full data.
    if (reward.remove("player"))
        reward.set("playerPost", _office.sign(prize(level, seed)).post);
    reward.set("rank", rank);
    _office.inbox().send(letter, reward, time);
}

}
