/*
 * Plays a match again from its kick-off up to the present whenever it is asked about. The
 * constructor takes a snapshot of the played clubs at the first look, then lets a game seeded with
 * the match id run play by play and lists each with its times; the last in the list is the one
 * that goes on. The descriptions are drawn from that list. A chosen attack is stored with the
 * snapshot under the number of its play, where the next replay finds it. The clubs themselves
 * change in reward alone, which has to be called once, when the match is over.
 */
#include "server/Contest.h"

#include "runtime/Numbers.h"
#include "server/Dice.h"
#include "server/Inbox.h"
#include "server/Office.h"
#include "server/Playbook.h"
#include "server/Rivals.h"
#include "server/Store.h"

#include <algorithm>

namespace server {

// The kind under which snapshots are stored, with the match id as the key.
constexpr auto CONTEST = "contest";
constexpr double HOUR = 3600000;
// Between two plays: a manager chooses the next one, the sides change, or neither.
constexpr double CHOICE = 12000, CHANGE = 8000, PAUSE = 5000;
// What it is worth to play at home.
constexpr double HOME = 1.03;
// What a match costs each player in the first formations, and how likely a side is to have an
// injury in it.
constexpr double ENERGY = 8, INJURY_CHANCE = 0.12;
constexpr double SHORTEST_INJURY = 3 * HOUR, LONGEST_INJURY = 18 * HOUR;
// Of the fans; who wins gets some at least.
constexpr double FANS_WON = 0.02, FANS_LOST = 0.01;
constexpr int LEAST_FANS_WON = 10;

// How good those are who play in the formations of one side, at the posts that they have there, with their gear and
// what they have learned in the playbook room.
static double meanOf(const Office& office, const Club& club, char side, double time)
{
    // The first letter of a formation's name tells its side. Whoever stands in several formations
    // of that side counts once for each, with the post that he has there.
    double sum = 0;
    int count = 0;
    for (const auto& [type, places] : office.rules["usStrategies"].entries())
        for (const auto& player : club.players) {
            if (type.front() != side || !player->positions.has(type))
                continue;
            // The position of a player in a formation is an index into its places.
            const auto post = places[toInt(player->positions[type].number())]["post"].toText();
            sum += qualityAt(club.equipped(office.rules, *player), player->post, post, office.rules)
                * club.formOf(office.rules, *player, time);
            ++count;
        }
    // Two players at 1.2 and 0.8 have a mean of 1, and a bonus of 0.1 makes it 1.1. With nobody in
    // these formations the result is a neutral 1, without the bonus.
    return count ? sum / count * (1 + club.total(office.rules, "strategy")) : 1;
}

static Value squadOf(const Club& club)
{
    // Goes into the snapshot, so that a player who is sold or moved during the match still stands
    // where he stood.
    Value players = Value::list();
    for (const auto& player : club.players)
        players.push({ { "playerId", player->playerId }, { "name", player->name }, { "post", player->post },
            { "positions", player->positions } });
    return players;
}

Contest::Contest(Office& office, const Fixture& match)
    : _office(office)
    , _match(match)
    , _kept(office.store().load(CONTEST, std::to_string(match.matchId)))
{
    // Happens at the first look alone. Later ones must not measure the clubs again, or plays that
    // have been shown would change.
    if (!_kept.isRecord()) {
        _kept = Value::record();
        for (const bool dom : { true, false }) {
            if (!_office.isPlayed(teamId(dom)))
                continue;
            const auto club = office.clubOf(teamId(dom));
            // Form is taken at the kick-off, even if the first look comes later.
            const double time = match.startTime;
            _kept.set(dom ? "dom" : "ext",
                Value::record(
                    { { "attack", meanOf(office, *club, 'A', time) }, { "defence", meanOf(office, *club, 'D', time) },
                        { "kicking", meanOf(office, *club, 'S', time) }, { "gears", club->wornGears() },
                        { "players", squadOf(*club) }, { "plans", Playbook(office, *club).plansFor(match.type) } }));
        }
        // A match between two clubs that nobody plays leaves nothing to store; force works out
        // their strength at each look.
        if (_kept.size())
            office.store().save(CONTEST, std::to_string(match.matchId), _kept);
    }

    // The same seed, forces and choices lead to the same plays, so the plays themselves needn't be
    // stored.
    Game game(office.rules, match.matchId, force(true), force(false));
    // Ends with the first play that would start in the future. Before the kick-off the list stays
    // empty.
    for (double time = match.startTime; !game.isOver() && time <= office.now;) {
        const auto play = game.play(_kept["plays"][std::to_string(game.next().number)]);
        const auto& next = game.next();
        const bool isChosen = next.down && _office.isPlayed(teamId(next.dom));
        // A play that starts at 0 and lasts 7 seconds is followed by the next one at 12 seconds,
        // or at 19 if a manager chooses it.
        const double nextTime = time + play.duration() + pause(play, next, isChosen);
        _moments.push_back({ play, next, time, nextTime });
        time = nextTime;
    }
    _isEnded = game.isOver();
}

double Contest::pause(const Play& play, const Play& next, bool isChosen)
{
    // The choice goes first: a manager who attacks right after a change of periods gets the full
    // 12 seconds, not 8.
    return isChosen ? CHOICE : next.period != play.period ? CHANGE : PAUSE;
}

bool Contest::isOver() const
{
    // The last play is in the list as soon as it starts, but the match isn't over until it has
    // been shown to its end. Testing _isEnded first keeps back() away from an empty list.
    return _isEnded && _moments.back().startTime + _moments.back().play.duration() <= _office.now;
}

int Contest::score(bool dom) const
{
    if (_moments.empty())
        return 0;
    const auto& play = _moments.back().play;
    return dom ? play.scoreDom : play.scoreExt;
}

Force Contest::force(bool dom) const
{
    // Playing at home helps attack and defence, but not kicking: a kept attack of 1.2 becomes
    // 1.236.
    const double home = dom ? HOME : 1;
    const Value& kept = _kept[dom ? "dom" : "ext"];
    // A side without a snapshot is played by nobody. One strength serves for all three, and there
    // are no plans.
    if (!kept.isRecord()) {
        const double strength = Rivals(_office).strength(teamId(dom));
        return { strength * home, strength * home, strength };
    }
    return { kept["attack"].number(1) * home, kept["defence"].number(1) * home, kept["kicking"].number(1),
        kept["plans"] };
}

// Those who started the match, by their names and posts of today: the game takes them over.
const Lineup& Contest::lineup(bool dom)
{
    // Made once for each side and reused by every description, as the loops below go through the
    // squad for each player.
    auto& lineup = _lineups[dom];
    if (lineup)
        return *lineup;
    const Value squad = squadOf(*_office.clubOf(teamId(dom)));
    Value players = _kept[dom ? "dom" : "ext"]["players"];
    if (!players.isList())
        players = squad;
    // Matched by id. Somebody who has left the club since keeps the name and post from the
    // snapshot.
    for (std::size_t i = 0; i < players.size(); ++i)
        for (const Value& known : squad.items())
            if (known["playerId"] == players[i]["playerId"])
                for (const auto* field : { "name", "post" })
                    players.at(i).set(field, known[field]);
    return lineup.emplace(teamId(dom), std::move(players));
}

Contest::Injury Contest::injury(bool dom) const
{
    // Each side of each match has a seed of its own: match 7 uses 14 and 15. As nothing is stored,
    // describe and rewardSide agree on the injury just because both draw it here in the same way.
    Dice dice(_match.matchId * 2 + dom);
    if (_match.type == Fixture::Friendly || dice.between(0, 1) > INJURY_CHANCE)
        return {};
    // Braces evaluate from left to right, so the play is drawn before the slot. Another order of
    // draws would move the injuries of running matches.
    return { 5 + dice.number(40), dice.number(11) };
}

static void addComment(Value& phase, Value comment)
{
    Value& comments = phase.at("comments");
    comments.push(std::move(comment));
}

Value Contest::describe(const Moment& moment)
{
    const auto& play = moment.play;
    Value phase = Scene(_office.rules, play, lineup(true), lineup(false)).phase();
    for (const bool dom : { true, false }) {
        const auto hurt = injury(dom);
        // The slot means whoever stands there in this play, so the same slot may be another player
        // in another one.
        const Value& player = phase[dom ? "dom" : "ext"]["players"][hurt.slot];
        if (hurt.play == play.number)
            addComment(phase,
                { { "type", "injury" }, { "playerId", player["playerId"] }, { "dom", dom },
                    { "time", play.duration() } });
    }
    // Shows the name of an attack when the side with the ball has a manager and the attack has a
    // name.
    if (_office.isPlayed(teamId(play.dom)) && !play.strategy["name"].text().empty())
        addComment(phase,
            { { "type", "strategy" }, { "teamId", teamId(play.dom) }, { "name", play.strategy["name"] },
                { "dom", play.dom }, { "time", Play::WALK_ON } });
    // Nothing follows the last whistle, so there is no next play to tell of.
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
    // Needs a match that has begun, as there is no last play otherwise.
    const auto& moment = _moments.back();
    Value phase = describe(moment);
    // How long the play has been going on, so that somebody who comes late can join in the middle.
    phase.set("latency", _office.now - moment.startTime);
    Value match = Fixtures(_office).describe(_match);
    match.set("running", true);
    for (const bool dom : { true, false }) {
        match.at(dom ? "dom" : "ext").set("score", score(dom));
        match.at(dom ? "dom" : "ext").set("matchGears", gears(dom));
    }
    phase.set("match", match);
    if (_isEnded)
        return phase;
    phase.set("nextPhaseTime", moment.nextTime);
    // Only the side that will have the ball, and has a manager, is offered a choice.
    const auto& next = moment.next;
    if (next.down && _office.isPlayed(teamId(next.dom)))
        phase.at(next.dom ? "dom" : "ext").set("showStrategies", true);
    return phase;
}

Value Contest::phases()
{
    Value phases = Value::list();
    for (const auto& moment : _moments)
        phases.push(describe(moment));
    return phases;
}

void Contest::choose(int chooser, const Value& strategy)
{
    // The next play hasn't started at the time of this look, so a choice can't alter what has been
    // shown. It is refused after the end, before a play without a down, and for the side that
    // won't have the ball.
    const auto& next = _moments.back().next;
    if (_isEnded || !next.down || teamId(next.dom) != chooser)
        throw Refusal("strategy.tooLate");
    if (!_kept["plays"].isRecord())
        _kept.set("plays", Value::record());
    // A second choice for the same play replaces the first. It takes effect when the match is
    // played anew, not in the list of this object.
    _kept.at("plays").set(std::to_string(next.number), strategy);
    _office.store().save(CONTEST, std::to_string(_match.matchId), _kept);
}

Value Contest::reward()
{
    // Counted before either side is rewarded, as the result changes the number of fans. No more
    // come than the stadium holds, and only the home side sells tickets.
    const auto home = _office.isPlayed(_match.dom) ? _office.clubOf(_match.dom) : nullptr;
    const double visitors
        = home ? std::min<double>(home->spectators, _office.rules.value("stadium", home->stadiumLevel())) : 0;
    return { { "dom", rewardSide(true, visitors) }, { "ext", rewardSide(false, 0) } };
}

Value Contest::rewardSide(bool dom, double visitors)
{
    if (!_office.isPlayed(teamId(dom)))
        return Value::record();
    const auto club = _office.clubOf(teamId(dom));
    const auto& rules = _office.rules;
    // Positive for a win, negative for a defeat, 0 for a draw, as seen from this side.
    const int fans = club->spectators, lead = dom ? score(true) - score(false) : score(false) - score(true);
    // A friendly returns before anything is changed: it costs no energy and brings no fans or
    // money.
    if (_match.type == Fixture::Friendly)
        return Value::record({ { "spectatorsStart", fans }, { "matchGears", gears(dom) } });

    const double time = _moments.back().startTime;
    for (const auto& player : club->players) {
        if (!player->positions.has("A1") && !player->positions.has("D1"))
            continue;
        // His energy may have been set after the last play began. Going back to that play would
        // let him rest through the hours in between twice.
        const double then = std::max(time, player->updateTime);
        club->setEnergy(*player, club->energyOf(rules, *player, then) - ENERGY, then);
    }
    // Plays are numbered from 1, and 0 stands for no injury. A match may also end before the play
    // that was drawn; then nobody is hurt. This has to follow the loop above, since energyOf gives
    // an injured player no credit for his rest.
    if (const auto hurt = injury(dom); hurt.play && hurt.play <= int(_moments.size())) {
        // Describes that very play again to learn who stood in the slot, so that the player who
        // was shown as hurt is the one who stays out.
        const Value phase = describe(_moments[std::size_t(hurt.play - 1)]);
        const int playerId = whole(phase[dom ? "dom" : "ext"]["players"][hurt.slot]["playerId"]);
        for (const auto& player : club->players)
            if (player->playerId == playerId) {
                // Seeded by the match alone, so if both sides have an injury, both last equally
                // long.
                const double length = Dice(_match.matchId).between(SHORTEST_INJURY, LONGEST_INJURY);
                player->injuryTime = time + length;
                Inbox(_office.store(), club->teamId)
                    .send("player.injury.start", { { "name", player->name }, { "time", length } }, time);
            }
    }

    // Those who can't be seated don't come back.
    const double room = std::max<double>(rules.value("stadium", club->stadiumLevel()), fans);
    // With 300 fans a win brings 10, as 2% would be just 6, and the fans that the match offers on
    // top. With 2000 a defeat costs 20. A draw changes nothing.
    const double gained = lead > 0 ? std::max<double>(LEAST_FANS_WON, fans * FANS_WON) + _match.spectators
        : lead < 0                 ? -fans * FANS_LOST
                                   : 0;
    // The room is never less than the present number, so a club with more fans than seats gains
    // none, but isn't cut down either.
    club->spectators = toInt(std::clamp(fans + gained, 0.0, room));
    // Each visitor pays at least 1, even without a building that raises the price.
    const double tickets = std::floor(visitors * std::max(1.0, club->total(rules, "ticket")));
    const int prize = lead > 0 ? _match.money : 0;
    // Tickets are added to what lies in the stadium, while the prize goes through earn and is cut
    // at the capacity.
    for (const auto& building : club->buildings)
        if (building->type == "stadium")
            building->moneyTickets += tickets;
    club->earn(rules, prize);
    if (lead > 0)
        club->countFeat("wins");
    club->countFeat("goals", double(std::ranges::count_if(_moments, [dom](const Moment& moment) {
        return moment.play.dom == dom && moment.play.ending == "touchdown";
    })));
    _office.keep(*club);
    // Tells the change that really took place, after the limit of the stadium.
    return Value::record({ { "spectatorsStart", fans }, { "spectatorsEarned", club->spectators - fans },
        { "moneyEarned", tickets + prize }, { "matchGears", gears(dom) } });
}

Value Contest::rehearse(Office& office, const Value& strategy)
{
    // Anything that isn't an attack is rehearsed as a defence. Club 1 lends its squad for the
    // other side.
    const bool attacks = strategy["type"].text().starts_with('A');
    const Lineup own(office.club->teamId, squadOf(*office.club)), other(1, squadOf(*office.clubOf(1)));
    // Neither side is given a force of its own, so the strength of the squads doesn't enter into
    // it.
    Game game(office.rules, office.count("rehearsals"), {}, {});
    const auto play = game.rehearse(strategy, attacks);
    Value phase = Scene(office.rules, play, own, other).phase();
    // The side with the ball attacks to the right, as it was drawn.
    phase.set("period", attacks ? 1 : 2);
    return phase;
}

}
