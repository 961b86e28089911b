#include "server/competition/Contest.h"

#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/competition/League.h"
#include "server/field/Duties.h"
#include "server/field/StoredPlays.h"
#include "server/office/Inbox.h"
#include "server/office/Market.h"
#include "server/office/Office.h"
#include "server/office/Playbook.h"
#include "server/office/Rivals.h"
#include "server/store/Store.h"

#include <algorithm>
#include <tuple>

namespace server {

constexpr auto CONTEST = "contest", PART = "contestPart";
constexpr auto PLAYS = "packedPlays", DRAWINGS = "drawings"; // fields of a finished match
constexpr double MONTH = 30 * Time::DAY;
// Milliseconds between two plays when a manager chooses the next one, when a new period starts, when nobody has to
// choose, and before a kick.
constexpr double CHOICE = 10500, CHANGE = 6000, PAUSE = 4000, KICK = 2000;
// Advantage of the home side.
constexpr double HOME = 1.03;
constexpr double ENERGY = 5;
constexpr double SHORTEST_INJURY = 3 * Time::HOUR, LONGEST_INJURY = 18 * Time::HOUR;
// Change of the number of fans, as a part of it, and the least gain of a winner.
constexpr double FANS_WON = 0.02, FANS_LOST = 0.01;
constexpr int LEAST_FANS_WON = 10;
// Part of the fans that come to a challenge, and the price of a ticket without a ticket office.
constexpr double CHALLENGE_VISITORS = 0.4, LEAST_TICKET = 5;

Contest::Contest(Office& office, const Fixture& match)
    : _office(office)
    , _match(match)
    , _record(office.store().load(CONTEST, match.matchId))
    , _isKnown(_record.isRecord())
{
    if (_record.has(PLAYS))
        loadPlays();
    else
        play();
}

void Contest::play()
{
    // The state of two clubs that nobody plays is computed from their levels, and needn't be stored.
    const bool isLed = _office.isPlayed(_match.dom) || _office.isPlayed(_match.ext);
    _isKnown |= !isLed;
    if (prepare() && isLed && !_match.played)
        save();

    Game game(_office.rules, _match.matchId, force(true), force(false));
    for (double time = _match.startTime; !game.isOver();) {
        const Value chosen = loadPart(_record["plays"][std::to_string(game.next().number)]);
        // Rounded as they will be stored, the plays look the same in the match and in its replay.
        const auto play = rounded(game.play(chosen)), next = rounded(game.next());
        _endTime = time + play.duration();
        const bool hasChoice = next.down && _office.isPlayed(teamId(next.dom));
        const double nextTime = _endTime + pause(play, next, hasChoice);
        if (time <= _office.now) {
            _moments.push_back({ play, next, time, nextTime });
            _isLastPlay = game.isOver();
            // A copy of the match tells what the side does by itself.
            _kicksNext = hasChoice && nextTime > _office.now && Game(game).play().isKick();
        }
        time = nextTime;
    }
}

void Contest::savePlays()
{
    std::vector<Value> drawings;
    Value record { { PLAYS, listOf(_moments, [&](const Moment& each) { return pack(each.play, drawings); }) } };
    record.set(DRAWINGS, listOf(drawings, [this](const Value& drawn) { return savePart(drawn); }));
    for (const bool dom : { true, false }) {
        // A club that nobody plays isn't stored.
        if (!_office.isPlayed(teamId(dom)))
            continue;
        const auto& injury = rotation(dom).injury();
        record.set(dom ? "dom" : "ext",
            Value::record(
                { { "players", side(dom)["players"] }, { "injury", injury.play }, { "injured", injury.playerId } }));
    }
    _record = record;
    save();
}

void Contest::loadPlays()
{
    std::vector<Value> drawings;
    for (const Value& drawn : _record[DRAWINGS].items())
        drawings.push_back(loadPart(drawn));
    for (const Value& packed : _record[PLAYS].items()) {
        const auto play = unpack(packed.text(), drawings);
        if (!_moments.empty())
            _moments.back().next = play;
        _moments.push_back({ .play = play });
    }
    _endTime = _match.endTime;
}

double Contest::pause(const Play& play, const Play& next, bool hasChoice)
{
    return hasChoice ? CHOICE : next.period != play.period ? CHANGE : next.down ? PAUSE : KICK;
}

bool Contest::prepare()
{
    if (!_record.isRecord())
        _record = Value::record();
    const Value before = _record;
    for (const bool dom : { true, false })
        // Older servers stored other figures, and nothing about clubs that nobody plays.
        if (!side(dom).has("force"))
            _record.set(dom ? "dom" : "ext", prepareSide(dom));
    return _record != before;
}

// A club that nobody plays only prepares for matches of the same type, so a manager gains nothing by playing challenges
// with a different plan.
Value Contest::tendencies(bool dom) const
{
    return _office.isPlayed(teamId(dom)) ? _office.recordOf(teamId(dom))->tendencies[std::to_string(_match.type)]
                                         : Value();
}

namespace {

    // While this object lives, a club wears the gear that it had at that time. Its manager may not have looked in since
    // the end of a season or an auction, and another manager may have seen later matches of the club before.
    class GearAt {
    public:
        GearAt(Office& office, Club& club, double time)
            : _club(club)
            , _gears(club.gears)
            , _gearTimes(club.gearTimes)
        {
            const auto season = League(office).last(club.teamId);
            const double end = season && season->endTime() <= time ? season->endTime() : -INFINITY;
            club.wearOut(end);
            for (const auto& won : Market(office).wonGear(club, time))
                if (won->endTime > end)
                    club.wear(won->type, won->level, won->endTime);
        }
        ~GearAt()
        {
            _club.gears = _gears;
            _club.gearTimes = _gearTimes;
        }
        GearAt(const GearAt&) = delete;

    private:
        Club& _club;
        const Value _gears, _gearTimes;
    };

}

Value Contest::prepareSide(bool dom) const
{
    const double time = _match.startTime;
    const auto& rules = _office.rules;
    if (!_office.isPlayed(teamId(dom)))
        return { { "force", Rivals(_office).strength(teamId(dom), time) }, { "expects", tendencies(!dom) } };
    auto& club = *_office.recordOf(teamId(dom));
    const GearAt worn(_office, club, time);
    const auto worth = [&](const Value& substitute, std::string_view formation, const Value& slot) {
        const auto& player = *club.find(whole(substitute["playerId"]));
        const auto post = rules["usStrategies"][formation][whole(slot)]["post"].text();
        return worthAt(rules, club, player, formation, post) * club.formOf(rules, player, time);
    };
    Lineup lineup(club);
    for (const auto& player : club.players)
        if (player->injuryTime > time || (isSerious() && player->card >= Foul::Red))
            lineup.replace(player->playerId, worth);
    const auto risk = [&](const auto& player) { return riskOf(rules, club, *player, time); };
    return { { "force", server::describe(forceOf(rules, club, lineup, time)) }, { "gears", club.wornGears() },
        { "players", savePart(lineup.players()) }, { "risks", listOf(club.players, risk) },
        { "plans", savePart(Playbook(_office, club).plansFor(_match.type)) } };
}

// Equal parts of many matches are stored once a month. A new month has its own ids, so that old parts can be removed
// safely.
Value Contest::savePart(const Value& part) const
{
    const auto month = std::to_string(long(_match.startTime / MONTH));
    return _office.store().saveOnce(PART, month + "/", part);
}

// Older servers stored the part itself in place of its id.
Value Contest::loadPart(const Value& part) const
{
    return part.text().empty() ? part : _office.store().load(PART, part.text());
}

void Contest::save() const { _office.store().save(CONTEST, _match.matchId, _record); }

bool Contest::isOver() const { return _endTime <= _office.now; }

bool Contest::isAsPlayed() const
{
    if (_record.has(PLAYS))
        return true;
    const bool hasSameRules = !_record.has("rules") || _record["rules"].text() == fingerprint(_office.rules);
    return _isKnown && hasSameRules && score(true) == _match.domScore && score(false) == _match.extScore;
}

std::string Contest::fingerprint(const Rules& rules)
{
    constexpr double STRENGTH = 20;
    std::string told;
    const auto play = [&](int seed, Value plans) {
        Game game(rules, seed, Force::even(STRENGTH, std::move(plans)),
            Force::even(STRENGTH, Rivals::plans(rules, Rivals::Mixed)));
        while (!game.isOver()) {
            const auto next = game.play();
            told += std::to_string(next.kind) + std::to_string(next.outcome) + std::to_string(toInt(next.end)) + " ";
        }
    };
    const std::size_t figures = Tendencies().describe().size();
    for (const auto style : { Rivals::Mixed, Rivals::Passing, Rivals::Running }) {
        play(style, Rivals::plans(rules, style));
        for (const double all : { -1, 1 })
            play(style, Rivals::answer(rules, style, Tendencies(std::vector<Value>(figures, all))));
    }
    // Only managers have plans for a part of the match, go for it on the last down, or try for two points.
    Value plans = Rivals::plans(rules, Rivals::Mixed);
    for (const auto& [condition, value, setting] :
        { std::tuple("winning", 0, "kickOnFourth"), { "touchdownDistance", 10, "transformation" } }) {
        Value plan = Rivals::plans(rules, Rivals::Running)[0];
        plan.at("data").set(condition, value);
        plan.at("data").set(setting, 0);
        plans.push(plan);
    }
    for (int seed = 0; seed < 3; ++seed)
        play(seed, plans);
    return std::to_string(std::hash<std::string>()(told));
}

int Contest::score(bool dom) const
{
    if (_moments.empty())
        return 0;
    const auto& play = _moments.back().play;
    return dom ? play.scoreDom : play.scoreExt;
}

Value Contest::rivalPlans(bool dom) const
{
    const auto style = Rivals::style(teamId(dom));
    const Value& expected = side(dom)["expects"];
    return expected.isList() ? Rivals::answer(_office.rules, style, Tendencies(expected))
                             : Rivals::plans(_office.rules, style);
}

Force Contest::force(bool dom) const
{
    const Value& kept = side(dom)["force"];
    auto force = kept.isRecord() ? readForce(kept) : Force::even(kept.number(0));
    force.plans = kept.isRecord() ? loadPart(side(dom)["plans"]) : rivalPlans(dom);
    if (dom)
        for (auto* const strength : { &force.running, &force.passing, &force.tackling, &force.covering })
            *strength *= HOME;
    return force;
}

const Rotation& Contest::rotation(bool dom)
{
    auto& rotation = _rotations[dom];
    if (!rotation) {
        if (side(dom).has("injury"))
            rotation.emplace(
                firstLineup(dom), dom, Rotation::Leaving { whole(side(dom)["injury"]), side(dom)["injured"] });
        else
            rotation.emplace(
                firstLineup(dom), dom, isSerious() ? std::optional(_match.matchId * 2 + dom) : std::nullopt);
        for (const auto& moment : _moments)
            rotation->add(moment.play);
    }
    return *rotation;
}

// Returns the players who started the match, with their present names and posts, since the game applies those to its
// own players.
Lineup Contest::firstLineup(bool dom) const
{
    const auto club = _office.recordOf(teamId(dom));
    Value players = loadPart(side(dom)["players"]);
    if (!players.isList())
        players = Lineup(*club).players();
    for (std::size_t i = 0; i < players.size(); ++i) {
        Value& player = players.at(i);
        player.set("risk", side(dom)["risks"][i]);
        if (const auto* const today = club->find(whole(player["playerId"]))) {
            player.set("name", today->name);
            player.set("post", today->post);
        }
    }
    return { teamId(dom), std::move(players) };
}

Value Contest::describe(const Moment& moment)
{
    const auto& play = moment.play;
    Value phase = Scene(play, rotation(true).at(play.number), rotation(false).at(play.number)).phase();
    for (const bool dom : { true, false })
        for (const auto& [type, leaving] :
            { std::pair("card_red", rotation(dom).secondCard()), std::pair("injury", rotation(dom).injury()) })
            if (leaving.play == play.number)
                phase.at("comments")
                    .push({ { "type", type }, { "playerId", leaving.playerId }, { "dom", dom },
                        { "time", play.duration() } });
    if (_office.isPlayed(teamId(play.dom)) && !play.strategy["name"].text().empty())
        phase.at("comments")
            .push({ { "type", "strategy" }, { "teamId", teamId(play.dom) }, { "name", play.strategy["name"] },
                { "dom", play.dom }, { "time", Play::WALK_ON } });
    if (play.kind == Play::LastWhistle)
        return phase;
    const auto& next = moment.next;
    phase.set("nextPeriod", next.period);
    phase.set("nextPhase", next.down);
    if (next.down) {
        phase.set("nextX0", next.start);
        phase.set("nextXObjective", next.objective);
    }
    return phase;
}

Value Contest::phase()
{
    const auto& moment = _moments.back();
    Value phase = describe(moment);
    phase.set("latency", _office.now - moment.startTime);
    Value match = Fixtures(_office).describe(_match);
    match.set("running", true);
    for (const bool dom : { true, false }) {
        match.at(dom ? "dom" : "ext").set("score", score(dom));
        match.at(dom ? "dom" : "ext").set("matchGears", wornGears(dom));
    }
    phase.set("match", match);
    if (_isLastPlay)
        return phase;
    phase.set("nextPhaseTime", moment.nextTime);
    const auto& next = moment.next;
    if (next.down && _office.isPlayed(teamId(next.dom)))
        phase.at(next.dom ? "dom" : "ext").set("showStrategies", true);
    phase.set("nextKick", _kicksNext);
    return phase;
}

Value Contest::phases()
{
    return listOf(_moments, [&](const Moment& moment) { return describe(moment); });
}

void Contest::choose(int chooser, const Value& strategy)
{
    const auto& [play, next, startTime, nextTime] = _moments.back();
    // A call that arrives during a play was meant for that play.
    const bool isLate = _office.now < startTime + play.duration();
    if (isLate || _isLastPlay || !next.down || teamId(next.dom) != chooser)
        throw Refusal("strategy.tooLate");
    if (!_record["plays"].isRecord())
        _record.set("plays", Value::record());
    _record.at("plays").set(std::to_string(next.number), savePart(strategy));
    save();
}

void Contest::serveCards()
{
    if (!isSerious())
        return;
    for (const int teamId : { _match.dom, _match.ext }) {
        if (!_office.isPlayed(teamId))
            continue;
        const auto club = _office.recordOf(teamId);
        for (const auto& player : club->players)
            if (player->card >= Foul::Red)
                player->card = 0;
        _office.save(*club);
    }
}

Value Contest::payOut()
{
    const auto home = _office.isPlayed(_match.dom) ? _office.recordOf(_match.dom) : nullptr;
    const double share = _match.type == Fixture::Challenge ? CHALLENGE_VISITORS : 1;
    const double visitors
        = home ? share * std::min<double>(home->spectators, _office.rules.value("stadium", home->stadiumLevel())) : 0;
    return { { "dom", payOutSide(true, visitors) }, { "ext", payOutSide(false, 0) } };
}

double Contest::pace(bool dom) const
{
    double sum = 0;
    int plays = 0;
    for (const auto& moment : _moments)
        if (moment.play.dom == dom) {
            sum += moment.play.pace;
            ++plays;
        }
    return sum / std::max(plays, 1);
}

void Contest::recordTendencies(Club& club, bool dom) const
{
    Tendencies seen(tendencies(dom));
    for (const auto& moment : _moments)
        seen.add(moment.play, moment.play.dom == dom);
    club.tendencies.set(std::to_string(_match.type), seen.describe());
}

void Contest::wearDown(Club& club, bool dom)
{
    const auto& rules = _office.rules;
    const double time = _moments.back().startTime, effort = ENERGY * (0.75 + 0.5 * pace(dom));
    const GearAt worn(_office, club, _match.startTime);
    const auto& course = rotation(dom);
    const auto& hurt = course.injury();
    Inbox inbox(_office.store(), club.teamId);
    for (const auto& player : club.players) {
        const bool starts = course.at(1).starts(player->playerId);
        const bool isHurt = hurt.play && hurt.playerId == Value(player->playerId);
        // An injured player keeps the energy that was last measured.
        if (starts || isHurt) {
            // Matches of a long absence may be played after later ones. The player has rested since.
            const double then = std::max(time, player->updateTime);
            const double rested = club.regained(rules, *player, then - time);
            const double spent = starts ? std::max(effort * effortOf(rules, club, *player) - rested, 0.0) : 0;
            club.setEnergy(*player, club.energyOf(rules, *player, then) - spent, then);
        }
        const int former = player->card;
        player->card = std::min<int>(former + course.cardsOf(player->playerId), Foul::Red);
        if (player->card == Foul::Red && former < Foul::Red)
            inbox.send("player.redcard", { { "name", player->name }, { "playerId", player->playerId } }, time);
        if (isHurt) {
            const double length = Dice(_match.matchId).between(SHORTEST_INJURY, LONGEST_INJURY);
            player->injuryTime = time + length;
            inbox.send("player.injury.start", { { "name", player->name }, { "time", length } }, time);
        }
    }
}

Value Contest::payOutSide(bool dom, double visitors)
{
    if (!_office.isPlayed(teamId(dom)))
        return Value::record();
    const auto club = _office.recordOf(teamId(dom));
    const auto& rules = _office.rules;
    const int fans = club->spectators, lead = dom ? score(true) - score(false) : score(false) - score(true);
    if (!isSerious())
        return Value::record({ { "spectatorsStart", fans }, { "matchGears", wornGears(dom) } });

    wearDown(*club, dom);
    recordTendencies(*club, dom);

    // Fans for whom there is no seat don't stay.
    const double room = std::max<double>(rules.value("stadium", club->stadiumLevel()), fans);
    const double gained = lead > 0 ? std::max<double>(LEAST_FANS_WON, fans * FANS_WON) + _match.spectators
        : lead < 0                 ? -fans * FANS_LOST
                                   : 0;
    club->spectators = toInt(std::clamp(fans + gained, 0.0, room));
    const double tickets = std::floor(visitors * std::max(LEAST_TICKET, club->total(rules, "ticket")));
    const int prize = lead > 0 ? _match.money : 0;
    for (const auto& building : club->buildings)
        if (building->type == "stadium")
            building->moneyTickets += tickets;
    club->money += prize;
    if (lead > 0)
        club->countFeat("wins");
    club->countFeat("goals", double(std::ranges::count_if(_moments, [dom](const Moment& moment) {
        return moment.play.dom == dom && moment.play.ending == "touchdown";
    })));
    _office.save(*club);
    return Value::record({ { "spectatorsStart", fans }, { "spectatorsEarned", club->spectators - fans },
        { "moneyEarned", tickets + prize }, { "matchGears", wornGears(dom) } });
}

Value Contest::rehearse(Office& office, Value strategy)
{
    const bool attacks = strategy["type"].text().starts_with('A');
    // Against a drawn defence the guests attack, and all is turned by 180 degrees. The second period turns it back
    // along the field, but not across.
    for (std::size_t slot = 0; !attacks && slot < strategy["me"].size(); ++slot)
        if (Value& way = strategy.at("me").at(slot); way["y0"].isNumber())
            way.set("y0", office.rules.data("MAX_Y") - way["y0"].number());
    const Lineup own(*office.club), other(*office.clubOf(1));
    Game game(office.rules, office.count("rehearsals"), {}, {});
    const auto play = game.rehearse(strategy, attacks);
    Value phase = Scene(play, own, other).phase();
    // The sides change in the second period. So the side with the ball attacks to the right, as drawn.
    phase.set("period", attacks ? 1 : 2);
    return phase;
}

}
