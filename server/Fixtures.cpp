#include "server/Fixtures.h"

#include "runtime/Numbers.h"
#include "server/Dice.h"
#include "server/Office.h"
#include "server/Rivals.h"
#include "server/Store.h"

#include <algorithm>

namespace server {

using core::WRITTEN;

constexpr auto MATCH = "match", CALENDAR = "calendar", DUE = "due";
constexpr double MINUTE = 60000;
constexpr std::size_t KEPT = 60; // of a club
// Each side has the ball so often.
constexpr int DRIVES = 11;
// To play at home helps as much as players that are better by so much.
constexpr double HOME = 1;

const Fields& Fixture::fields() const
{
    static const Fields fields {
        { "matchId", &Fixture::matchId, WRITTEN },
        { "type", &Fixture::type, WRITTEN },
        { "step", &Fixture::step, WRITTEN },
        { "startTime", &Fixture::startTime, WRITTEN },
        { "dom", &Fixture::dom, WRITTEN },
        { "ext", &Fixture::ext, WRITTEN },
        { "played", &Fixture::played, WRITTEN },
        { "domScore", &Fixture::domScore, WRITTEN },
        { "extScore", &Fixture::extScore, WRITTEN },
        { "money", &Fixture::money, WRITTEN },
        { "spectators", &Fixture::spectators, WRITTEN },
    };
    return fields;
}

void Fixtures::save(const Fixture& match)
{
    _office.store().save(MATCH, std::to_string(match.matchId), match.toJSON());
}

Ref<Fixture> Fixtures::arrange(Fixture::Type type, int step, double startTime, int dom, int ext)
{
    const auto match = make<Fixture>();
    match->matchId = _office.count("matches");
    match->type = type;
    match->step = step;
    match->startTime = startTime;
    match->dom = dom;
    match->ext = ext;
    save(*match);
    auto& store = _office.store();
    for (const auto& teamId : { std::to_string(dom), std::to_string(ext) }) {
        const Value calendar = store.load(CALENDAR, teamId);
        std::vector<Value> ids(calendar.items().begin(), calendar.items().end());
        ids.push_back(match->matchId);
        if (ids.size() > KEPT)
            ids.erase(ids.begin());
        store.save(CALENDAR, teamId, ids);
        store.save(DUE, teamId, std::min(startTime, store.load(DUE, teamId).number(startTime)));
    }
    return match;
}

Ref<Fixture> Fixtures::find(int matchId)
{
    const Value stored = _office.store().load(MATCH, std::to_string(matchId));
    if (!stored.isRecord())
        return nullptr;
    const auto match = core::JSONUtils::fromJSON(make<Fixture>(), stored);
    if (!match->played && match->startTime <= _office.now) {
        play(*match);
        save(*match);
    }
    return match;
}

std::vector<Ref<Fixture>> Fixtures::of(int teamId)
{
    std::vector<Ref<Fixture>> matches;
    const Value ids = _office.store().load(CALENDAR, std::to_string(teamId));
    for (const Value& id : ids.items())
        matches.push_back(find(whole(id)));
    std::ranges::sort(matches, {}, [](const auto& match) { return match->startTime; });
    return matches;
}

// Who has the better players scores in more drives.
void Fixtures::play(Fixture& match)
{
    Rivals rivals(_office);
    Dice dice(match.matchId);
    const double edge = (rivals.strength(match.dom) + HOME - rivals.strength(match.ext)) / 60;
    const auto points = [&](double better) {
        const double touchdown = std::clamp(0.22 + better, 0.03, 0.8), fieldGoal = touchdown + 0.16;
        int score = 0;
        for (int drive = 0; drive < DRIVES; ++drive) {
            const double luck = dice.between(0, 1);
            score += luck < touchdown ? 7 : luck < fieldGoal ? 3 : 0;
        }
        return score;
    };
    match.domScore = points(edge);
    match.extScore = points(-edge);
    match.played = true;
    reward(match);
}

void Fixtures::reward(const Fixture& match)
{
    auto& club = *_office.club;
    const bool won = (match.dom == club.teamId && match.domScore > match.extScore)
        || (match.ext == club.teamId && match.extScore > match.domScore);
    if (!won)
        return;
    club.money += match.money;
    club.spectators += match.spectators;
}

void Fixtures::settle()
{
    auto& store = _office.store();
    const auto own = std::to_string(_office.club->teamId);
    const Value due = store.load(DUE, own);
    if (!due.isNumber() || due.number() > _office.now)
        return;
    double next = NEVER;
    for (const auto& match : of(_office.club->teamId))
        if (!match->played)
            next = std::fmin(next, match->startTime);
    store.save(DUE, own, next);
}

void Fixtures::forgetLeague(int teamId)
{
    Value kept = Value::list();
    for (const auto& match : of(teamId))
        if (match->type != Fixture::League)
            kept.push(match->matchId);
    _office.store().save(CALENDAR, std::to_string(teamId), kept);
}

bool Fixtures::isOver(const Fixture& match) const
{
    const auto& rules = _office.rules;
    return match.startTime + rules.data("matchTime") / rules.data("matchTimeRate") * MINUTE <= _office.now;
}

Value Fixtures::describeSide(int teamId, const Fixture& match, int score)
{
    Value side = Rivals(_office).describe(teamId);
    side.set("score", isOver(match) ? score : 0);
    return side;
}

Value Fixtures::describe(const Fixture& match)
{
    return { { "matchId", match.matchId }, { "type", match.type }, { "step", match.step },
        { "startTime", match.startTime }, { "running", match.startTime <= _office.now && !isOver(match) },
        { "dom", describeSide(match.dom, match, match.domScore) },
        { "ext", describeSide(match.ext, match, match.extScore) } };
}

Value Fixtures::describe(const std::vector<Ref<Fixture>>& matches)
{
    Value list = Value::list();
    for (const auto& match : matches)
        list.push(describe(*match));
    return { { "matches", list } };
}

}
