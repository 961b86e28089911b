/*
 * Runs knock-out tournaments from registration to the prizes. Clubs enter a bracket until its
 * start; the first call that advances it after that fills the vacant places with rivals and draws
 * the first round. Nothing runs by itself: of() and describe() bring a bracket up to date when
 * they are called. A separate entry for each club names the one tournament that it is in and
 * counts the rounds already settled, from which payOut() continues and nextTime() derives when to
 * call it again.
 */
#include "server/competition/Knockout.h"

#include "runtime/Numbers.h"
#include "runtime/Text.h"
#include "server/competition/History.h"
#include "server/host/Host.h"
#include "server/office/Inbox.h"
#include "server/office/Office.h"
#include "server/office/Rivals.h"
#include "server/store/Store.h"

#include <algorithm>
#include <cmath>
#include <random>

namespace server {

using core::WRITTEN;

// MEMBER is stored by club id, and holds the tournament, the number of settled rounds and the
// level for the rewards. CODES leads from the code of a private tournament to its id.
constexpr auto KIND = "tournament", MEMBER = "tournamentOf", CODES = "tournamentCode";
constexpr auto FILLING = "openTournament"; // tournaments that are filling up, by level; special ones by code and level
constexpr std::size_t CODE_LENGTH = 6;
constexpr int TEAMS = 16; // number of clubs in a public or special tournament
constexpr double PREPARATION = 5 * Time::MINUTE; // time between the creation of a public tournament and its start
// Time between a match that the club has won and its next tournament: less than a day, since friends may have founded
// that one for the next evening before the match.
constexpr double REST = 20 * Time::HOUR;
constexpr double ROUND = Time::HOUR / 2; // all matches of a round are over after this time
// Special tournaments start on Wednesday evenings. FIRST_EVENT is the first one after the start of 1970.
constexpr double FIRST_EVENT = 6.75 * Time::DAY;
constexpr double ANNOUNCED = 4 * Time::DAY; // a special tournament is announced this long before its start
constexpr auto EVENT_PAGE = "/tournament.php";

const Fields& Bracket::fields() const
{
    static const Fields fields {
        { "tournamentId", &Bracket::tournamentId, WRITTEN },
        { "maxTeams", &Bracket::maxTeams, WRITTEN },
        { "level", &Bracket::level, WRITTEN },
        { "code", &Bracket::code, WRITTEN },
        { "event", &Bracket::event, WRITTEN },
        { "openTime", &Bracket::openTime, WRITTEN },
        { "startTime", &Bracket::startTime, WRITTEN },
        { "teams", &Bracket::teams, WRITTEN },
        { "rounds", &Bracket::rounds, WRITTEN },
    };
    return fields;
}

void Knockout::save(const Bracket& bracket) { _office.store().save(KIND, bracket.tournamentId, bracket); }

Ref<Bracket> Knockout::load(const Value& id) const { return _office.store().read<Bracket>(KIND, id.toText()); }

// Advances the bracket before returning it, so callers can take empty rounds as a sign that the
// tournament hasn't started.
Ref<Bracket> Knockout::of(int teamId)
{
    const auto bracket = load(_office.store().load(MEMBER, teamId)["tournamentId"]);
    if (bracket)
        advance(*bracket);
    return bracket;
}

// An entry in FILLING stays when its tournament is full or has started. It is therefore checked
// here, and replaced once a new tournament is created under the same key.
Ref<Bracket> Knockout::findFilling(const std::string& key) const
{
    const auto bracket = load(_office.store().load(FILLING, key));
    return bracket && takesClubs(*bracket) ? bracket : nullptr;
}

// Registration closes at the very moment from which advance() may draw, so no club can enter after
// the draw.
bool Knockout::takesClubs(const Bracket& bracket) const
{
    return bracket.startTime > _office.now && int(bracket.teams.size()) < bracket.maxTeams;
}

// The new bracket isn't in the store until enter() saves it with its first club.
Ref<Bracket> Knockout::newBracket(int maxTeams, double startTime) const
{
    const auto bracket = make<Bracket>();
    bracket->tournamentId = _office.count("tournaments");
    bracket->maxTeams = maxTeams;
    bracket->level = _office.club->level;
    bracket->openTime = _office.now;
    bracket->startTime = startTime;
    return bracket;
}

Ref<Bracket> Knockout::create(int maxTeams, double preparation)
{
    const auto bracket = newBracket(maxTeams, _office.now + preparation);
    // The 15 hexadecimal digits make 60 bits, which fit the integer. Each character of the code
    // uses up 5 of them, so six characters need 30.
    auto random = std::stoull(Host::secret().substr(0, 15), nullptr, 16);
    // Leaves out letters and digits that look alike.
    for (; bracket->code.size() < CODE_LENGTH; random /= 32)
        bracket->code += "ABCDEFGHJKLMNPQRSTUVWXYZ23456789"[random % 32];
    _office.store().save(CODES, bracket->code, bracket->tournamentId);
    enter(*bracket);
    return bracket;
}

Value Knockout::event() const
{
    // Finds the first event after now. On day 10 of 1970, 3.25 days after FIRST_EVENT, week is 1
    // and the start is day 13.75, announced since day 9.75. At the start itself week becomes 2,
    // and the result is null for the next three days.
    const double week = std::floor((_office.now - FIRST_EVENT) / Time::WEEK) + 1,
                 start = FIRST_EVENT + week * Time::WEEK;
    if (start - ANNOUNCED > _office.now)
        return nullptr;
    const auto id = "event" + toText(week);
    return { { "id", id }, { "code", toUpper(id) }, { "startTime", start }, { "url", _office.address() + EVENT_PAGE },
        { "price", _office.rules["tournamentEvent"]["price"] } };
}

Ref<Bracket> Knockout::joinPublic()
{
    const int level = _office.club->level;
    // The nearest levels come first, and the lower of two equally near ones: a club on level 5
    // tries 5, 4, 6, 3 and 7.
    for (const int near : { level, level - 1, level + 1, level - 2, level + 2 })
        if (const auto bracket = findFilling(std::to_string(near))) {
            enter(*bracket);
            return bracket;
        }
    const auto bracket = newBracket(TEAMS, _office.now + PREPARATION);
    _office.store().save(FILLING, level, bracket->tournamentId);
    enter(*bracket);
    return bracket;
}

Ref<Bracket> Knockout::join(const std::string& code)
{
    if (const Value special = event(); special["code"] == Value(code))
        return joinSpecial(special);
    const auto bracket = load(_office.store().load(CODES, code));
    if (!bracket || bracket->event)
        throw Refusal("tournament.badCode");
    enter(*bracket);
    return bracket;
}

// Each league level has its own special tournament.
Ref<Bracket> Knockout::joinSpecial(const Value& special)
{
    const int own = _office.club->teamId;
    // A club that is already in this special tournament must get out here, since enter() would
    // accept it silently and the price would be paid twice.
    if (const auto current = of(own); current && current->event && current->startTime == special["startTime"].number())
        return current;
    // A key such as EVENT3/5 can't clash with those of public tournaments, which are just the
    // level.
    const auto key = std::string(special["code"].text()) + "/" + std::to_string(_office.club->level);
    auto bracket = findFilling(key);
    if (!bracket) {
        bracket = newBracket(TEAMS, special["startTime"].number());
        bracket->event = true;
        _office.store().save(FILLING, key, bracket->tournamentId);
    }
    // Entering comes before the payment because enter() may refuse the club, which then keeps its
    // gems.
    enter(*bracket);
    _office.payGems(toInt(special["price"].number()));
    return bracket;
}

void Knockout::enter(Bracket& bracket)
{
    const int own = _office.club->teamId;
    // Entering the same tournament again does nothing. Any other one blocks the club even after
    // its end, until leave() removes the entry.
    if (const auto current = of(own)) {
        if (current->tournamentId == bracket.tournamentId)
            return;
        throw Refusal("tournament.hasTournament");
    }
    if (!takesClubs(bracket))
        throw Refusal("tournament.full");
    // Otherwise a club could win the first round of one tournament after another, and leave each of them.
    if (const double next = _office.club->roundWonTime + REST; bracket.startTime < next)
        throw Refusal("tournament.tooSoon", Value::record({ { "time", next - _office.now } }));
    bracket.teams.push_back(own);
    // A private tournament is filled with clubs of its founder's level, which may be far weaker than those who join.
    const int level = bracket.code.empty() ? _office.club->level : std::min(_office.club->level, bracket.level);
    // In a private tournament founded on level 3, a club from level 8 is rewarded as on level 3,
    // and one from level 2 as on level 2.
    _office.store().save(
        MEMBER, own, { { "tournamentId", bracket.tournamentId }, { "rewarded", 0 }, { "level", level } });
    save(bracket);
}

// When the club leaves after the start, its matches are played nevertheless.
void Knockout::leave()
{
    const int own = _office.club->teamId;
    // Before the start the place becomes free again and the price of a special tournament is
    // returned. Later only the club's entry goes, so payOut() no longer finds the tournament and
    // pays nothing more.
    if (const auto bracket = of(own); bracket && bracket->rounds.size() == 0) {
        std::erase(bracket->teams, own);
        save(*bracket);
        if (bracket->event)
            _office.earnGems(toInt(_office.rules["tournamentEvent"]["price"].number(0)));
    }
    _office.store().remove(MEMBER, own);
}

Rounds Knockout::roundsOf(Bracket& bracket) const
{
    return { _office, bracket.rounds, Fixture::Tournament, bracket.startTime };
}

void Knockout::advance(Bracket& bracket)
{
    if (bracket.startTime > _office.now)
        return;
    auto rounds = roundsOf(bracket);
    // Remembered from before the draw, so that the bracket is saved below even when
    // rounds.advance() reports no change.
    const bool isDrawn = bracket.rounds.size();
    if (!isDrawn) {
        // The subtraction can't wrap around, as takesClubs() never lets more than maxTeams clubs
        // in. With 5 of 16 places taken, 11 rivals are requested.
        const auto others = Rivals(_office).find(
            bracket.level, std::size_t(bracket.maxTeams) - bracket.teams.size(), bracket.teams, bracket.tournamentId);
        bracket.teams.insert(bracket.teams.end(), others.begin(), others.end());
        // Without this the clubs that entered would all stand before the rivals. The tournament's
        // id as seed makes the order repeatable.
        std::ranges::shuffle(bracket.teams, std::minstd_rand(unsigned(bracket.tournamentId)));
        rounds.draw(bracket.teams);
        for (const int teamId : bracket.teams)
            if (_office.isPlayed(teamId))
                Inbox(_office.store(), teamId).send("tournament.start", Value::record(), bracket.startTime);
    }
    if (rounds.advance() || !isDrawn)
        save(bracket);
}

// The last four rounds are rewarded, for a club in the tournament by its own level. Earlier versions didn't store that.
Value Knockout::rewardsOf(const Bracket& bracket) const
{
    if (bracket.event)
        return _office.rules["tournamentEvent"]["rewards"];
    const Value member = _office.store().load(MEMBER, _office.club->teamId);
    const bool isIn = member["tournamentId"] == Value(bracket.tournamentId);
    const int level = isIn ? toInt(member["level"].number(bracket.level)) : bracket.level;
    const Value& bases = _office.rules["tournamentRewards"];
    // Levels beyond the table use its last entry. The table must not be empty, or the upper limit
    // would be below the lower one.
    const int base = toInt(bases[std::clamp(level, 1, int(bases.size())) - 1].number(0));
    // The keys are the matches in the round. A base of 100 gives 100 for key 8, 200 for 4, 300 for
    // 2 and 400 for 1, the final.
    Value rewards = Value::record();
    for (const int share : { 1, 2, 3, 4 })
        rewards.set(std::to_string(1 << (4 - share)), share * base);
    return rewards;
}

double Knockout::nextTime() const
{
    const Value member = _office.store().load(MEMBER, _office.club->teamId);
    const auto bracket = load(member["tournamentId"]);
    if (!bracket)
        return INFINITY;
    if (bracket->rounds.empty())
        return bracket->startTime;
    const int round = whole(member["rewarded"]);
    // With 16 clubs the shift gives 16, 8, 4 and 2 for the four rounds, then 1 when all are
    // settled. After two settled rounds the next time is two days and half an hour after the
    // start.
    return bracket->maxTeams >> round > 1 ? bracket->startTime + round * Time::DAY + ROUND : INFINITY;
}

void Knockout::payOut()
{
    auto& club = *_office.club;
    const auto bracket = of(club.teamId);
    if (!bracket)
        return;
    Value member = _office.store().load(MEMBER, club.teamId);
    const auto before = std::size_t(whole(member["rewarded"]));
    auto next = before;
    // Stops at the first match of the club that isn't over. Rounds without a match of the club, as
    // after a defeat, count as settled too, so that nextTime() moves on to the end.
    for (; next < bracket->rounds.size(); ++next) {
        const auto match = roundsOf(*bracket).matchOf(club.teamId, next);
        if (match && !match->played)
            break;
        if (match)
            payOut(*bracket, *match);
    }
    if (next == before)
        return;
    // This count is what keeps a round from being paid again by the next call.
    member.set("rewarded", next);
    _office.store().save(MEMBER, club.teamId, member);
}

void Knockout::payOut(const Bracket& bracket, const Fixture& match)
{
    auto& club = *_office.club;
    auto inbox = _office.inbox();
    if (match.winner() != club.teamId)
        return inbox.send("tournament.lost", Value::record(), match.endTime);
    const int left = match.step;
    // The winner of the final needn't rest, since there is no further match to run away from.
    club.roundWonTime = left > 1 ? match.startTime : 0;
    auto letter = Value::record({ { "step", left } });
    // Rounds before the last four aren't in the table and earn 0, but the letter is sent all the
    // same.
    const int reward = toInt(rewardsOf(bracket)[std::to_string(left)].number(0));
    if (bracket.event)
        _office.earnGems(reward);
    else
        club.money += reward;
    letter.set(bracket.event ? "premium" : "money", reward);
    inbox.send("tournament.rewards", letter, match.endTime);
    // The last rounds appear in the history of the club.
    if (left <= 4)
        History(_office).add(club.teamId, History::Tournament, bracket.level, left, match.startTime);
    if (left == 1)
        club.countFeat("tournament");
}

Value Knockout::describe(Bracket& bracket)
{
    advance(bracket);
    Value steps = Value::list();
    for (std::size_t round = 0; round < bracket.rounds.size(); ++round)
        steps.push(Fixtures(_office).describe(roundsOf(bracket).matches(round)));
    // Goes by the list of clubs, so a club that left after the start still sees the code, although
    // its entry is gone.
    const bool isIn = std::ranges::count(bracket.teams, _office.club->teamId);
    int joined = int(bracket.teams.size());
    // Pretends that other clubs register at an even rate, except where they need a code.
    if (bracket.code.empty()) {
        // Two minutes into a preparation of five, part is 0.4 and 16 places show 6 clubs, or the
        // real number if that is higher. The lower limit of 1 avoids a division by zero.
        const double part = (_office.now - bracket.openTime) / std::max(bracket.startTime - bracket.openTime, 1.0);
        joined = std::max(joined, int(std::min(part, 1.0) * bracket.maxTeams));
    }
    return { { "steps", steps }, { "nbTeams", joined }, { "maxTeams", bracket.maxTeams },
        { "code", isIn ? bracket.code : "" }, { "startTime", bracket.startTime }, { "event", bracket.event },
        { "rewards", rewardsOf(bracket) }, { "rewardType", bracket.event ? "premium" : "money" } };
}

}
