/*
 * Runs knock-out tournaments without a timer: a bracket catches up with the clock when of() or
 * describe() calls advance(). The store keeps the bracket by its id, and two kinds of small
 * records that lead to this id from a club or from a private code. A bracket holds match ids,
 * while the matches themselves come from Fixtures. Brackets are loaded as separate objects, so a
 * change lasts only once save() has written it. settle() builds on of(), which draws the rounds
 * that are due before any are paid.
 */
#include "server/Knockout.h"

#include "runtime/Numbers.h"
#include "server/Dice.h"
#include "server/Office.h"
#include "server/Rivals.h"
#include "server/Store.h"

#include <algorithm>
#include <cmath>
#include <random>

namespace server {

using core::WRITTEN;

// Brackets by tournament id, then tournament ids by club and by code. The store takes no kind that
// is missing from the table of kinds.
constexpr auto KIND = "tournament", MEMBER = "tournamentOf", CODES = "tournamentCode";
// In milliseconds, like the times of a bracket.
constexpr double DAY = 24 * 3600000;
constexpr std::size_t CODE_LENGTH = 6;

const Fields& Bracket::fields() const
{
    static const Fields fields {
        { "tournamentId", &Bracket::tournamentId, WRITTEN },
        { "maxTeams", &Bracket::maxTeams, WRITTEN },
        { "level", &Bracket::level, WRITTEN },
        { "code", &Bracket::code, WRITTEN },
        { "openTime", &Bracket::openTime, WRITTEN },
        { "startTime", &Bracket::startTime, WRITTEN },
        { "teams", &Bracket::teams, WRITTEN },
        { "rounds", &Bracket::rounds, WRITTEN },
        { "rewarded", &Bracket::rewarded, WRITTEN },
    };
    return fields;
}

void Knockout::save(const Bracket& bracket)
{
    _office.store().save(KIND, std::to_string(bracket.tournamentId), bracket.toJSON());
}

Ref<Bracket> Knockout::of(int teamId)
{
    // After leave() there is no such record, so the club counts as being in no tournament.
    const Value id = _office.store().load(MEMBER, std::to_string(teamId));
    if (!id.isNumber())
        return nullptr;
    const auto bracket = core::JSONUtils::fromJSON(make<Bracket>(), _office.store().load(KIND, id.toText()));
    advance(*bracket);
    return bracket;
}

// Unlike of(), this doesn't advance the bracket, so rounds that are due may still be missing from
// it.
Ref<Bracket> Knockout::find(const std::string& code) const
{
    const Value id = _office.store().load(CODES, code);
    return id.isNumber() ? core::JSONUtils::fromJSON(make<Bracket>(), _office.store().load(KIND, id.toText()))
                         : nullptr;
}

Ref<Bracket> Knockout::create(int maxTeams, double preparation, bool isPrivate)
{
    const auto bracket = make<Bracket>();
    bracket->tournamentId = _office.count("tournaments");
    bracket->maxTeams = maxTeams;
    bracket->level = _office.club->level;
    bracket->openTime = _office.now;
    bracket->startTime = _office.now + preparation;
    if (isPrivate) {
        // The alphabet has 24 letters and 8 digits. The 32 below has to change with it.
        Dice dice(bracket->tournamentId);
        // None that are read as others.
        while (bracket->code.size() < CODE_LENGTH)
            bracket->code += "ABCDEFGHJKLMNPQRSTUVWXYZ23456789"[dice.number(32)];
        _office.store().save(CODES, bracket->code, bracket->tournamentId);
    }
    // Enters the creator as the first club and saves the bracket. It refuses unless `preparation`
    // is above 0 and there is at least one place.
    join(*bracket);
    return bracket;
}

void Knockout::join(Bracket& bracket)
{
    const int own = _office.club->teamId;
    if (bracket.startTime <= _office.now || int(bracket.teams.size()) >= bracket.maxTeams)
        throw Refusal("tournament.full");
    // A club that left and comes back is still in the list, and must not take a second place.
    if (!std::ranges::count(bracket.teams, own))
        bracket.teams.push_back(own);
    _office.store().save(MEMBER, std::to_string(own), bracket.tournamentId);
    save(bracket);
}

// Removes just the link from the club. Its id stays in the bracket's teams.
void Knockout::leave() { _office.store().remove(MEMBER, std::to_string(_office.club->teamId)); }

// Neighbours in the list play each other: 8 clubs give 4 matches, 0 against 1, 2 against 3 and so
// on. The caller has to save the bracket.
void Knockout::draw(Bracket& bracket, const std::vector<int>& teams, double time)
{
    Fixtures fixtures(_office);
    const int pairs = int(teams.size() / 2);
    Value round = Value::list();
    for (std::size_t at = 0; at + 1 < teams.size(); at += 2)
        round.push(fixtures.arrange(Fixture::Tournament, pairs, time, teams[at], teams[at + 1])->matchId);
    bracket.rounds.push(round);
}

// The rounds follow each other day by day.
void Knockout::advance(Bracket& bracket)
{
    if (bracket.startTime > _office.now)
        return;
    const auto before = bracket.rounds.size();
    // No rounds yet means that this is the first call since the start. join() never lets in more
    // than maxTeams, so the subtraction can't wrap. The seed is the tournament's id, so the same
    // list is shuffled in the same way each time.
    if (!before) {
        const auto others = Rivals(_office).find(
            bracket.level, std::size_t(bracket.maxTeams) - bracket.teams.size(), bracket.teams, bracket.tournamentId);
        bracket.teams.insert(bracket.teams.end(), others.begin(), others.end());
        std::ranges::shuffle(bracket.teams, std::minstd_rand(unsigned(bracket.tournamentId)));
        draw(bracket, bracket.teams, bracket.startTime);
    }
    Fixtures fixtures(_office);
    // Draws as many rounds as the results allow, so a bracket that nobody looked at for days
    // catches up in one call. With 8 clubs, the 4 matches at the start lead to 2 a day later and
    // to the final after two days. A round of one match, or one that isn't fully played, ends the
    // loop.
    for (;;) {
        const auto count = bracket.rounds.size();
        const Value last = bracket.rounds[count - 1];
        const double next = bracket.startTime + double(count) * DAY;
        std::vector<int> winners;
        // The winners keep the order of their matches, so those of neighbouring matches meet next.
        for (const Value& id : last.items())
            if (const auto match = fixtures.find(whole(id)); match->played)
                winners.push_back(match->winner());
        if (last.size() < 2 || winners.size() < last.size())
            break;
        draw(bracket, winners, next);
    }
    // Looking at a bracket writes nothing unless a round was added.
    if (bracket.rounds.size() != before)
        save(bracket);
}

static int rewardOf(const Rules& rules, const Bracket& bracket, std::size_t matches)
{
    const Value& bases = rules["tournamentRewards"];
    // Levels count from 1, and those beyond the table take its last entry. The table must not be
    // empty.
    const int level = std::clamp(bracket.level, 1, int(bases.size()));
    // The final, with 1 match, pays 4 times the base, a round of 2 matches 3 times, of 4 twice, of
    // 8 once, and one of 16 or more nothing.
    const int share = 4 - toInt(std::log2(double(matches)));
    return std::max(share, 0) * toInt(bases[level - 1].number(0));
}

void Knockout::settle()
{
    const int own = _office.club->teamId;
    const auto bracket = of(own);
    if (!bracket)
        return;
    Fixtures fixtures(_office);
    const int before = bracket->rewarded;
    // `rewarded` counts the rounds that are dealt with, whether the club won or not. It is stored,
    // so that no round is paid twice.
    for (; bracket->rewarded < int(bracket->rounds.size()); ++bracket->rewarded) {
        const Value& round = bracket->rounds[bracket->rewarded];
        // The first match stands for the round, since draw() gives all of them the same time.
        const auto last = fixtures.find(whole(round[0]));
        if (!last->played)
            break;
        for (const Value& id : round.items())
            if (fixtures.find(whole(id))->winner() == own)
                _office.club->money += rewardOf(_office.rules, *bracket, round.size());
    }
    if (bracket->rewarded != before)
        save(*bracket);
}

Value Knockout::describe(Bracket& bracket)
{
    // Comes first, so that rounds drawn just now are among the steps.
    advance(bracket);
    Fixtures fixtures(_office);
    Value steps = Value::list();
    for (const Value& round : bracket.rounds.items()) {
        std::vector<Ref<Fixture>> matches;
        for (const Value& id : round.items())
            matches.push_back(fixtures.find(whole(id)));
        steps.push(fixtures.describe(matches));
    }
    // The others come evenly.
    const double part = (_office.now - bracket.openTime) / std::max(bracket.startTime - bracket.openTime, 1.0);
    // Only for display, nothing is stored. With 16 places, 3 clubs in and half of the registration
    // over, it shows 8. Once the real clubs are more than that, their number counts.
    const int joined = std::max(int(bracket.teams.size()), int(std::min(part, 1.0) * bracket.maxTeams));
    return { { "steps", steps }, { "nbTeams", joined }, { "maxTeams", bracket.maxTeams }, { "code", bracket.code },
        { "startTime", bracket.startTime }, { "event", false } };
}

}
