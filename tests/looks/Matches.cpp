/*
 * Builds made-up matches and opens the views that show them. The tables OFFENSE and DEFENSE feed
 * nearly all of it: side() and pass() turn them into the kind of record a server sends,
 * readSummary() takes their names and posts for the statistics, and Drawn takes their places for a
 * drawn play or a line-up. The slot numbers, the player ids and the times in pass() have to agree
 * with the order and the runs in these tables.
 */
#include "Looks.h"
#include "core/TimeUtils.h"
#include "edition/USPlayer.h"
#include "edition/USStatisticMatch.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/field/CTimeline.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/field/VMatchViewer.h"
#include "game/match/CMatch.h"
#include "game/match/Match.h"
#include "game/match/VMatchSummary.h"
#include "game/match/VMatchmaker.h"
#include "game/strategy/CStrategy.h"
#include "game/strategy/VStrategyEditor.h"
#include "game/team/Team.h"

namespace looks {

// What one player does in a pass, as a server sends it: where he starts and where he runs.
struct Way {
    const char* name;
    const char* post;
    Point from;
    Point to;
};
// The order counts, because a slot in this table is also the last part of a player's id, the
// number by which the ball finds its holder, and the index for events in the summary.
static constexpr std::array<Way, 11> OFFENSE { {
    { "Ortega", "OL", { 42, 18 }, { 43, 17 } },
    { "Brandt", "OL", { 42, 22 }, { 43, 22 } },
    { "Castillo", "C", { 42.6, 26 }, { 43.5, 26 } },
    { "Novak", "OL", { 42, 30 }, { 43, 30 } },
    { "Reyes", "OL", { 42, 34 }, { 43, 35 } },
    { "Whitlock", "QB", { 36, 26 }, { 33, 28 } },
    { "Hale", "TE", { 42, 38 }, { 54, 42 } },
    { "Mensah", "RB", { 34, 32 }, { 41, 36 } },
    { "Lindqvist", "WR", { 41, 4 }, { 66, 12 } },
    { "Adeyemi", "WR", { 41, 11 }, { 55, 8 } },
    { "Duval", "WR", { 42, 49 }, { 70, 46 } },
} };
// Comments in pass() refer to this order by id: 205 is Vance, who runs forward from 52 to 46, and
// 207 is Larsen, whose run ends close to that of Lindqvist.
static constexpr std::array<Way, 11> DEFENSE { {
    { "Kovac", "DL", { 46, 20 }, { 42, 21 } },
    { "Stone", "DL", { 46, 24 }, { 41, 25 } },
    { "Petrov", "DL", { 46, 28 }, { 42, 29 } },
    { "Ruiz", "DL", { 46, 33 }, { 40, 34 } },
    { "Okafor", "LB", { 51, 19 }, { 53, 17 } },
    { "Vance", "LB", { 52, 27 }, { 46, 28 } },
    { "Silva", "LB", { 51, 35 }, { 53, 39 } },
    { "Larsen", "CB", { 48, 6 }, { 63, 11 } },
    { "Bishop", "CB", { 49, 47 }, { 67, 45 } },
    { "Moreau", "S", { 64, 17 }, { 68, 15 } },
    { "Grant", "S", { 64, 37 }, { 69, 40 } },
} };
// Slots in OFFENSE: 5 is Whitlock, the QB, and 8 is Lindqvist. Whoever reorders the table has to
// change these as well.
constexpr int PASSER = 5, RECEIVER = 8;
// The ball and its receiver arrive together: the ball is held until SNAP + 1600 = 2000 and flies
// for 1400, which makes 3400, and the run starts at 400 and takes 3000, which is 3400 too. Change
// one of them and the catch no longer fits the run.
constexpr double SNAP = 400, RUN = 3000, FLIGHT = 1400;

static Value side(std::span<const Way> ways, int teamId)
{
    Value players = Value::list();
    for (const auto& way : ways) {
        // The size is read before the player is pushed, so slots count from 0: the sixth player of
        // team 2 gets 100 * 2 + 5 = 205.
        const int playerId = 100 * teamId + int(players.size());
        players.push(Value::record({ { "playerId", playerId }, { "teamId", teamId }, { "name", way.name },
            { "post", way.post }, { "x", way.from.x }, { "y", way.from.y },
            { "actions",
                Value::list({ Value::record(
                    { { "x", way.to.x }, { "y", way.to.y }, { "time", RUN }, { "delay", SNAP } }) }) } }));
    }
    return Value::record({ { "players", players } });
}

static MatchPhase pass()
{
    const auto& target = OFFENSE[RECEIVER].to;
    // Without a second player, playerId2 is 0, an id that side() never gives.
    const auto comment = [](const char* type, double time, int player, int other = 0) {
        return Value::record({ { "type", type }, { "time", time }, { "playerId", player }, { "playerId2", other } });
    };
    // These are ids, made as side() makes them for team 1: 105 and 108. The ball's actions below
    // take the bare slots 5 and 8 instead, together with the flag "dom".
    const int passer = 100 + PASSER, receiver = 100 + RECEIVER;
    // The ball's three actions add up to 2000 + 1400 + 2000 = 5400 and so end within the duration
    // of 6000. The comments follow the same clock: the pass is told at 2000, when the ball leaves,
    // and the tackle at 4200, while the receiver has it.
    return MatchPhase(Value::record({ { "phaseId", 12 }, { "time", 50000 }, { "duration", 6000 },
        { "transitionDuration", 0 }, { "period", 3 }, { "phase", 3 }, { "x0", 44 }, { "xObjective", 53 },
        { "scoreDom", 21 }, { "scoreExt", 14 }, { "dom", side(OFFENSE, 1) }, { "ext", side(DEFENSE, 2) },
        { "ball",
            Value::record({ { "x", 42.6 }, { "y", 26 },
                { "actions",
                    Value::list({ Value::record({ { "player", PASSER }, { "dom", true }, { "time", SNAP + 1600 } }),
                        Value::record({ { "x", target.x }, { "y", target.y }, { "time", FLIGHT }, { "type", "pass" } }),
                        Value::record({ { "player", RECEIVER }, { "dom", true }, { "time", 2000 } }) }) } }) },
        { "comments",
            Value::list({ comment("run", 100, passer), comment("blitz", 900, 205),
                comment("pass", 2000, passer, receiver), comment("tackle", 4200, 207, receiver) }) } }));
}

// Makes a match that began ten minutes ago and is still running. The score of 21 to 14 is the one
// that pass() gives to its phase, so the two have to be changed together.
static Ref<Match> match()
{
    const auto made = make<Match>();
    made->startTime = TimeUtils::now() - 10 * C::MINUTE;
    made->running = true;
    const auto side = [](const char* name, unsigned score) {
        const auto team = make<MatchTeam>();
        team->team = make<Team>();
        team->team->setName(name);
        team->score = team->replayScore = score;
        return team;
    };
    made->dom = side("River Otters", 21);
    made->dom->team->me = true;
    made->ext = side("Cedar Comets", 14);
    return made;
}

// Builds a field and an animation of the pass, then opens the viewer on them. Both modes add the
// same animation to the game's life; they differ in the mode of the field and in whether the page
// is given the timeline.
static void watch(bool again)
{
    const auto field = make<Field>(again ? Field::MODE_REPLAY : Field::MODE_MATCH);
    field->init();
    field->match = match();
    const auto replay = make<Timeline>();
    const auto play = CTimeline::createPhaseTimeline(field, pass());
    // The handler holds its own reference to the field and its own phase, since it runs after this
    // function has returned. On each update it turns the time played into the clock of the match.
    play->onUpdate([field, told = pass()](Animation& playing) {
        field->time = told.clockAfter(playing.time().count());
        field->period = told.period;
    });
    replay->append(*play);
    auto& ui = *G::game().cui;
    const auto page = ui.getDialog<VMatchViewer>();
    // A running match passes a null timeline, although the pass is played there too.
    page->setup({ .field = field,
        .timeline = again ? replay : nullptr,
        .timelineStickers = std::vector { 0.2, 0.45, 0.8 },
        .strategyFn = [] { } });
    page->setFullscreen(true);
    G::game().life().add(*replay);
    ui.addView(page);
}

// Opens the summary of a finished match, with its statistics.
void readSummary()
{
    const auto played = match();
    // match() makes a running match, and a summary needs a finished one.
    played->running = false;
    played->dom->moneyEarned = 12400;
    played->dom->spectatorsEarned = 85;
    const auto stats = make<edition::USStatisticMatch>();
    // Fills one side from a table. The number passes is more than a count of passes, as the team's
    // figures derive from it: 28 gives 336 yards, 14 first downs and a possession time of 28000.
    const auto read = [](StatisticTeam& side, std::span<const Way> ways, int passes) {
        for (const auto& way : ways) {
            const auto player = make<edition::USPlayer>();
            player->name = way.name;
            player->post = way.post;
            const auto figures = side.addPlayer(player);
            // The growing number of players gives each one other figures: the first gets a
            // distance of 931, the eleventh 1241.
            figures->distance = 900 + 31 * double(side.players.size());
            // The std::string makes this a comparison of texts and not of pointers. DEFENSE has no
            // QB, so nobody on that side has a successful pass.
            figures->passSuccess = way.post == std::string("QB") ? unsigned(passes) : 0;
            figures->passFailed = 5;
            // This cast and the one below rely on stats being a USStatisticMatch, whose sides and
            // players are of the edition's own types.
            static_cast<edition::USStatisticPlayer&>(*figures).yards = 12.5 * double(side.players.size());
        }
        auto& us = static_cast<edition::USStatisticTeam&>(side);
        us.ballPossessionTime = 1000 * passes;
        us.plays = 61;
        us.yards = 12 * passes;
        us.firstDowns = unsigned(passes) / 2;
    };
    read(*stats->dom, OFFENSE, 28);
    read(*stats->ext, DEFENSE, 17);
    // Takes the player by his slot, so read() has to fill both sides before the first event is
    // added.
    const auto addEvent = [&](const char* type, double time, bool home, int slot, unsigned dom, unsigned ext) {
        const auto& event = stats->timeline.emplace_back(make<StatisticEvent>());
        event->type = type;
        event->time = time;
        event->dom = home;
        event->player = stats->side(home).players[std::size_t(slot)];
        event->cardColor = "yellow";
        event->carried = type == StatisticEvent::GOAL;
        event->scoreDom = dom;
        event->scoreExt = ext;
    };
    // Goals carry the score reached so far, 6:0, 6:7 and 21:14, and the last one has to equal the
    // result in match(). The card and the injury carry 0:0.
    addEvent(StatisticEvent::GOAL, 8000, true, 8, 6, 0);
    addEvent(StatisticEvent::CARD, 20000, false, 4, 0, 0);
    addEvent(StatisticEvent::GOAL, 31000, false, 5, 6, 7);
    addEvent(StatisticEvent::INJURY, 50000, true, 5, 0, 0);
    addEvent(StatisticEvent::GOAL, 76000, true, 7, 21, 14);
    auto& ui = *G::game().cui;
    const auto page = ui.getDialog<VMatchSummary>();
    page->setup({ .match = played, .stats = stats, .showFn = [] { }, .shareFn = [] { } });
    ui.addView(page);
}

// A drawn play or a line-up.
class Drawn : public VField {
public:
    // Keeps the pointer and not a copy of the text, so the text has to outlive the view, as the
    // constants of Field do.
    explicit Drawn(const char* fieldMode)
        : _mode(fieldMode)
    {
    }

protected:
    void construct() override
    {
        VField::construct();
        const auto field = make<Field>(_mode);
        field->init();
        for (std::size_t slot = 0; slot < OFFENSE.size(); ++slot) {
            const auto& way = OFFENSE[slot];
            const auto& place = field->teams[0]->players[slot];
            const auto player = make<edition::USPlayer>();
            player->name = way.name;
            player->post = way.post;
            // Integer division: slots 0 to 4 get 0, slots 5 to 9 get 1 and slot 10 gets 2.
            player->card = int(slot) / 5;
            player->energy = 92;
            player->energySpeed = 1;
            player->updateTime = TimeUtils::now();
            for (const auto& carac : C::TRAINABLE_CARACS())
                player->set(carac, 42);
            place->player = player;
            // Doubles the distances along x around the fixed point 40, which pulls the line-up
            // apart: the passer moves from 36 to 32, the centre from 42.6 to 45.2. The runs below
            // keep their length.
            place->x = 2 * way.from.x - 40;
            place->y = way.from.y;
            place->dx = way.to.x - way.from.x;
            place->dy = way.to.y - way.from.y;
            // The receiver alone gets a second movement.
            place->dx2 = slot == RECEIVER ? 8 : 0;
            place->dy2 = slot == RECEIVER ? 12 : 0;
        }
        // A line-up shows one team without a ball. The second team is taken off the end, so
        // teams[0], filled above, stays.
        if (_mode == std::string(Field::MODE_COMPOSITION)) {
            field->teams.pop_back();
            field->balls.clear();
            zoom = 1.1;
        } else {
            auto& ball = *field->balls.front();
            // Read from the placed player and not from the table, because his x has been stretched
            // by now.
            ball.x = field->teams[0]->players[PASSER]->x;
            ball.y = field->teams[0]->players[PASSER]->y;
            ball.dx = 35;
            ball.dy = -12;
        }
        setup({ .field = field });
    }

private:
    const char* _mode;
};
// Constructing a Page enters it under its name, which is how show() finds it.
const Page play("play", []() -> Ref<Container> { return make<Drawn>(Field::MODE_STRATEGY_OFFENSIVE); });
const Page lineUp("line-up", []() -> Ref<Container> { return make<Drawn>(Field::MODE_COMPOSITION); });

void findOpponent()
{
    auto& ui = *G::game().cui;
    const auto page = ui.getDialog<VMatchmaker>();
    page->setup({ .rewards = { { 1000, 500, 0 }, { 40, 10, 0 } }, .searchFn = [] { } });
    ui.addView(page);
}

void drawPlay()
{
    auto& game = G::game();
    // Called for what it leaves behind, not for its result: it has to come before
    // showStrategyEditor(), which then opens this editor. The qualified name picks the framework's
    // getDialog.
    game.cui->MiniGameUI::getDialog<VStrategyEditor>();
    // The plans arrive later, through the callback. front() is used twice, so there has to be a
    // first group and it has to hold a strategy.
    game.cstrategy->getStrategies().then(game.life(), [&game](const CStrategy::Groups& plans) {
        return game.cui->showStrategyEditor(plans.front()->strategies.front());
    });
}

// Opens a match that the server plays.
void watchLive()
{
    auto& game = G::game();
    game.cmatch->playMatch().then(
        game.life(), [&game](const Ref<Match>& played) { return game.cui->showMatchSummary(played); });
}

void watchMatch() { watch(false); }
void watchReplay() { watch(true); }

}
