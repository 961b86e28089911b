/*
 * Turns one phase of a match into a timeline: players walk to their starting places, then they and
 * the ball follow the phase's actions while comments, banners and sounds come at their times.
 * createPhaseTimeline first corrects a scoring shot, then lets Show add the parts. addSide has to
 * run before addComments, because it notes the sides of the players and the substitutions. Times
 * in the tracks of players and ball count from the end of the walk on. Building already changes
 * the field, so phases have to be built in the order in which they are played.
 */
#include "game/field/CTimeline.h"

#include "core/Lang.h"
#include "core/Log.h"
#include "core/MathUtils.h"
#include "game/CMain.h"
#include "game/G.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/player/Player.h"
#include "game/team/CTeam.h"
#include "runtime/Tween.h"

#include <algorithm>

namespace game {

namespace {

    // The banner and the sound for an end of a phase. `before` is how long before the end the sound starts.
    struct Ending {
        std::string_view type;
        // Null for an ending that has a sound alone.
        const char* banner;
        const char* sound;
        Millis before;
    };
    constexpr Millis OF_SUCCESS = 500ms, OF_FAILURE = 1200ms, OF_END = 900ms;
    constexpr Ending ENDINGS[] {
        { "end", "end", "end", OF_END },
        { "touchdown", "touchdown", "success", OF_SUCCESS },
        { "safety", "safety", "success", OF_SUCCESS },
        { "fieldgoal_success", "fieldgoal", "success", OF_SUCCESS },
        { "fieldgoal_fail", nullptr, "fail", OF_FAILURE },
        { "transformation_success", "transformation", "success", OF_SUCCESS },
        { "transformation_fail", nullptr, "fail", OF_FAILURE },
        { "twoPointsConversion", nullptr, "success", OF_SUCCESS },
        { "touchback", nullptr, "success", OF_SUCCESS },
        { "goal", "goal", "success", OF_SUCCESS },
        { "try", "try", "success", OF_SUCCESS },
        { "penalty_success", "penalty", "success", OF_SUCCESS },
        { "penalty_fail", nullptr, "fail", OF_FAILURE },
        { "drop_success", "drop", "success", OF_SUCCESS },
        { "drop_fail", nullptr, "fail", OF_FAILURE },
    };
    constexpr Millis KICKOFF_BEFORE = 400ms;
    // Comments that are also shown as a banner.
    constexpr std::string_view BANNERS[] { "card_yellow", "blitz", "turnover" };

    // Height in the middle of a flight, in field units per millisecond of the flight.
    constexpr double FLIGHT_HEIGHT = 0.003;
    // Distance of the bench from the field, from where players come on.
    constexpr double BENCH = 10;

    // Returns whether a replay has jumped back to before the animation.
    bool isBefore(const Animation& animation) { return !animation.active() && animation.progress() == 0; }

    // Finds where a player is at `time`, in milliseconds after the walk on and in the phase's own
    // coordinates. Goes through the actions and subtracts their durations until one contains the
    // time. From x = 10 to 30 with a delay of 200 and a time of 800, 600 gives (600 - 200) / 800 =
    // 0.5, so x = 20. During a delay he stands still, after the last action he stays at its
    // target, and an unknown slot gives the middle of the field.
    Point inServerFrame(const MatchPhase& phase, bool dom, int slot, double time)
    {
        const auto& players = phase.side(dom).players;
        if (slot < 0 || std::size_t(slot) >= players.size())
            return { C::FIELD_WIDTH() / 2, C::FIELD_HEIGHT() / 2 };
        const auto& track = players[std::size_t(slot)];
        Point from { track.x, track.y };
        for (const auto& action : track.actions) {
            if (action.duration() >= time) {
                const double gone = time > action.delay ? (time - action.delay) / action.time : 0;
                return { from.x + (action.x - from.x) * gone, from.y + (action.y - from.y) * gone };
            }
            time -= action.duration();
            from = { action.x, action.y };
        }
        return from;
    }

    // Shortens a shot that scores, along its line, so that the ball ends in the goal.
    void cropInGoal(MatchPhase& phase)
    {
        auto& actions = phase.ball.actions;
        if (phase.end.type != "goal" || actions.size() < 2 || actions.back().player)
            return;
        const double range = C::GOAL_RANGE(), behind = C::GOAL_X + range / 2, middle = C::FIELD_HEIGHT() / 2;
        const double left = -behind, right = C::FIELD_WIDTH() + behind, top = middle - range, bottom = middle + range;
        auto& shot = actions.back();
        if (shot.x >= left && shot.x <= right && shot.y >= top && shot.y <= bottom)
            return;
        const auto& before = actions[actions.size() - 2];
        // The shot starts where the action before it ended: at the carrier's place when just the
        // shot's duration is left, or at the target of the former flight.
        const Point from = before.player
            ? inServerFrame(phase, before.dom.value_or(false), *before.player, phase.duration - shot.duration())
            : Point { before.x, before.y };
        // With `right` at 104, a shot from (80, 30) to (120, 50) has the slope 0.5 and is cut to x
        // = 104 and y = 30 + 24 * 0.5 = 42, then kept between top and bottom. A shot straight
        // along y would divide by zero, so its slope counts as 0.
        const double slope = shot.x == from.x ? 0 : (shot.y - from.y) / (shot.x - from.x);
        shot.x = MathUtils::clamp(shot.x, left, right);
        shot.y = MathUtils::clamp(from.y + (shot.x - from.x) * slope, top, bottom);
    }

    // Builds the animation of one phase.
    class Show {
    public:
        Show(Ref<Field> shown, MatchPhase told)
            : timeline(make<Timeline>())
            , _field(std::move(shown))
            , _kept(std::make_shared<const MatchPhase>(std::move(told)))
            , _phase(*_kept)
            , _walkOn(_phase.transitionDuration)
            , _end(_phase.length())
        {
        }

        void addPeriod();
        void addSide(bool dom);
        void addBall();
        void addComments();
        void addEvents();

        const Ref<Timeline> timeline;

    private:
        void addPlayer(bool dom, std::size_t slot, const std::vector<int>& former);
        Animation& carry(FieldBall& ball, const MatchPhase::BallAction& action, double begin);
        Animation& fly(FieldBall& ball, const MatchPhase::BallAction& action, Point from);
        FieldPlayer* carrier(const MatchPhase::BallAction& action) const;
        void addComment(MatchComment comment);
        bool isShown(const MatchComment& comment) const;
        bool isHome(const MatchComment& comment) const;
        void addKicks();
        void event(Millis at, std::string type);
        void sound(Millis at, std::string name);
        double shownX(double x) const { return Field::getX(x, _phase.period); }

        const Ref<Field> _field;
        // Shared with the callbacks, which run after this object is gone. Has to be declared
        // before _phase, _walkOn and _end, which are initialised from it.
        const std::shared_ptr<const MatchPhase> _kept;
        const MatchPhase& _phase;
        const Millis _walkOn;
        const Millis _end;
        std::map<int, bool> _sides; // side of each player by id, true for the home side
        std::vector<MatchComment> _changes;
    };

    // Keeps the right player in a place after a replay has jumped: `player` from the start of the animation on, and
    // `before` until then.
    void holdPlace(Animation& way, FieldPlayer& place, const Ref<Player>& player, const Ref<Player>& before)
    {
        // Runs on every update but calls setPlayer only when the place holds someone else. Neither
        // player may be null, as `now` is dereferenced; for an empty place the caller passes the
        // new player twice.
        way.on(Animation::Event::Update) = [&place, player, before](Animation& animation) {
            const auto& now = isBefore(animation) ? before : player;
            if (place.player == now)
                return;
            now->replayPosition = int(place.number) - 1;
            place.setPlayer(now);
        };
    }

    void Show::addPeriod()
    {
        timeline->call(_walkOn / 2, [shown = _field, told = _kept] { shown->showPhase(*told); });
        // Makes the timeline last as long as the phase, even if nothing moves at the end.
        timeline->call(_end, {});
    }

    void Show::addSide(bool dom)
    {
        // Taken for the whole side before addPlayer overwrites the places. A player who merely
        // moves to another slot is still found here and isn't reported as a substitution: {7, 9}
        // to {9, 7} has none, {7, 9} to {7, 12} has one.
        std::vector<int> former;
        for (const auto& place : _field->teams[dom ? 0 : 1]->players)
            former.push_back(place->player ? place->player->playerId : 0);
        const auto count = std::min(former.size(), _phase.side(dom).players.size());
        for (std::size_t slot = 0; slot < count; ++slot)
            addPlayer(dom, slot, former);
    }

    void Show::addPlayer(bool dom, std::size_t slot, const std::vector<int>& former)
    {
        const auto& track = _phase.side(dom).players[slot];
        auto& place = *_field->teams[dom ? 0 : 1]->players[slot];
        const auto before = place.player;
        const auto way = make<Timeline>();
        const Point start { shownX(track.x), track.y };
        const auto player = G::game().cteam->playerOnField(track.player);
        auto walk = _walkOn;
        if (!before) {
            const bool comesOn
                = _phase.isFirst() && (_field->mode == Field::MODE_MATCH || _field->mode == Field::MODE_REPLAY);
            place.x = comesOn ? C::FIELD_WIDTH() / 2 : start.x;
            place.y = comesOn ? C::FIELD_HEIGHT() + BENCH : start.y;
        } else if (before != player) {
            _sides[before->playerId] = dom;
            if (std::ranges::find(former, track.playerId) == former.end()) {
                MatchComment change;
                change.type = "change";
                change.playerId = before->playerId;
                change.playerId2 = track.playerId;
                _changes.push_back(change);
                // Leaving and coming on share the walk, so that the actions start at the same time
                // as for the others: of 3000 ms, each takes 1500.
                walk = _walkOn / 2;
                auto& off = tween(place, walk).ease(sineInOut);
                off.to(&FieldPlayer::x, C::FIELD_WIDTH() / 2).to(&FieldPlayer::y, C::FIELD_HEIGHT());
                holdPlace(off, place, before, before);
                way->append(off);
            }
        }
        _sides[track.playerId] = dom;
        player->replayPosition = int(slot);
        // Set while building, before anything is shown, so that the next phase built on this field
        // sees who will stand here.
        place.player = player;

        auto& on = tween(place, walk).ease(sineInOut).to(&FieldPlayer::x, start.x).to(&FieldPlayer::y, start.y);
        // Calls setPlayer without a comparison. holdPlace alone would find the player already
        // stored above and skip it.
        on.onStart([&place, player, slot] {
            player->replayPosition = int(slot);
            place.setPlayer(player);
        });
        holdPlace(on, place, player, before ? before : player);
        way->append(on);
        for (const auto& action : track.actions) {
            // Linear like inServerFrame, from which the place of a carried ball is computed;
            // another easing would part the ball from its carrier.
            auto& run = tween(place, Millis(action.time)).delay(Millis(action.delay)).ease(linear);
            run.to(&FieldPlayer::x, shownX(action.x)).to(&FieldPlayer::y, action.y);
            holdPlace(run, place, player, player);
            way->append(run);
        }
        timeline->insert(0ms, *way);
    }

    FieldPlayer* Show::carrier(const MatchPhase::BallAction& action) const
    {
        if (!action.player)
            return nullptr;
        const auto& players = _field->teams[action.dom.value_or(false) ? 0 : 1]->players;
        // A negative slot turns into a huge number here and fails the comparison as well.
        const auto slot = std::size_t(*action.player);
        return slot < players.size() ? players[slot].get() : nullptr;
    }

    void Show::addBall()
    {
        if (_field->balls.size() != 1) {
            _field->balls.clear();
            _field->addBall(make<FieldBall>(*_field));
        }
        auto& ball = *_field->balls.front();
        const auto& actions = _phase.ball.actions;
        Point from { shownX(_phase.ball.x), _phase.ball.y };
        // A ball that is carried from the start goes to its carrier, whatever place the phase
        // gives for it.
        if (!actions.empty() && actions.front().player)
            from = CTimeline::getPlayerCoord(_phase, actions.front().dom.value_or(false), *actions.front().player, 0);

        const auto way = make<Timeline>();
        // Waits for half of the walk on and moves in the other half, so that the ball's first
        // action starts together with those of the players.
        way->append(tween(ball, _walkOn / 2).delay(_walkOn / 2).to(&FieldBall::x, from.x).to(&FieldBall::y, from.y));
        double begin = 0;
        for (const auto& action : actions) {
            way->append(action.player ? carry(ball, action, begin) : fly(ball, action, from));
            // Has to be advanced first: a flight that follows starts at the carrier's place at the
            // end of this action, not at its beginning.
            begin += action.duration();
            from = action.player ? CTimeline::getPlayerCoord(_phase, action.dom.value_or(false), *action.player, begin)
                                 : Point { shownX(action.x), action.y };
        }
        timeline->insert(0ms, *way);
    }

    Animation& Show::carry(FieldBall& ball, const MatchPhase::BallAction& action, double begin)
    {
        const bool dom = action.dom.value_or(false);
        // This tween has no target and merely measures time; its update places the ball. `at` is
        // the phase time when the delay has passed, to which the tween's own time is added.
        auto& tweened = tween(ball, Millis(action.time)).delay(Millis(action.delay));
        return tweened.onUpdate([&ball, told = _kept, dom, slot = *action.player, at = begin + action.delay,
                                    by = carrier(action)](Animation& way) {
            // Computed from the phase, since the carrier's shown place may be out of date after a replay has jumped
            // back.
            const Point place = CTimeline::getPlayerCoord(*told, dom, slot, at + way.time().count());
            ball.player = by;
            ball.x = place.x;
            ball.y = place.y;
            ball.z = 0;
        });
    }

    Animation& Show::fly(FieldBall& ball, const MatchPhase::BallAction& action, Point from)
    {
        auto& flight = tween(ball, Millis(action.time)).delay(Millis(action.delay)).ease(linear);
        // Sets the start explicitly, so that the flight doesn't depend on where the ball was
        // before.
        flight.from(&FieldBall::x, from.x).from(&FieldBall::y, from.y);
        flight.to(&FieldBall::x, shownX(action.x)).to(&FieldBall::y, action.y);
        // A ball that lies still has no height.
        const bool lies = from.x == shownX(action.x) && from.y == action.y;
        return flight.onUpdate([&ball, height = lies ? 0 : FLIGHT_HEIGHT * action.time](Animation& way) {
            const double gone = way.progress();
            ball.player = nullptr;
            // Rises fast and slows down towards the top at half time, then falls in the mirrored
            // way. A flight of 1000 ms peaks at 3 units and has 3 * 0.875 = 2.625 at a quarter and
            // at three quarters.
            ball.z = height * (gone < 0.5 ? cubicOut(2 * gone) : 1 - cubicIn(2 * gone - 1));
        });
    }

    void Show::addComments()
    {
        for (const auto& comment : _changes)
            addComment(comment);
        for (const auto& comment : _phase.comments)
            addComment(comment);
    }

    bool Show::isShown(const MatchComment& comment) const
    {
        if (comment.type == "passReception")
            return false;
        if (comment.type == "change")
            return !C::SPORT.hasPlays;
        if (comment.type != "strategy")
            return true;
        const auto& own = G::game().team;
        // Where the sport has plays, the plans of the own team are shown and those of the opponent
        // stay hidden; without an own team, none is shown.
        return C::SPORT.tellsPlans && (!C::SPORT.hasPlays || (own && comment.teamId == own->teamId));
    }

    bool Show::isHome(const MatchComment& comment) const
    {
        // A named player decides alone, and counts as away if addPlayer has not noted him.
        // Otherwise the home team's id comes from the match, or from the club of the first player
        // of the first team.
        if (comment.playerId) {
            const auto side = _sides.find(comment.playerId);
            return side != _sides.end() && side->second;
        }
        if (_phase.match["dom"].isRecord())
            return comment.teamId == toInt(_phase.match["dom"]["teamId"].toNumber());
        const auto& first = _field->teams.front()->players;
        const auto club = first.empty() || !first.front()->player ? nullptr : first.front()->player->team();
        return club && comment.teamId == club->teamId;
    }

    std::string nameOf(int playerId)
    {
        const auto& players = G::game().cteam->players;
        const auto known = players.find(playerId);
        return known == players.end() ? "#" + std::to_string(playerId) : known->second->replayName();
    }

    void Show::addComment(MatchComment comment)
    {
        if (!isShown(comment))
            return;
        // Comment times count from the start of the timeline, walk on included, and one past the
        // end is told at the end.
        const auto at = std::min(Millis(comment.time), _end);
        comment.matchTime = _phase.clockAfter(at.count());
        if (!comment.dom)
            comment.dom = isHome(comment);
        if (C::SPORT.creditsStoppedDribbles && comment.type == "dribbleFailed")
            comment.dom = !*comment.dom;
        comment.text = G::lang().t("commentary." + comment.type + comment.wording,
            { { "player", nameOf(comment.playerId) }, { "player2", nameOf(comment.playerId2) },
                { "name", comment.name } });
        // An animation of no duration, so that the comment is also added when a replay jumps over it.
        const auto moment = make<Timeline>();
        // Passing the moment backwards removes the newest comment, so the list stays right only if
        // a jump back passes the comments from last to first.
        moment->onUpdate([shown = _field, comment](Animation& passed) {
            isBefore(passed) ? shown->removeLastComment() : shown->addComment(comment);
        });
        timeline->insert(at, *moment);
        if (std::ranges::find(BANNERS, comment.type) != std::end(BANNERS))
            event(at, comment.type);
    }

    void Show::event(Millis at, std::string type)
    {
        timeline->call(at, [shown = _field, type] { shown->signalEvent.dispatch(type); });
    }

    void Show::sound(Millis at, std::string name)
    {
        // A lead longer than the phase would give a negative time: with an end at 800 ms, the 1200
        // ms of a failure give -400, and the sound starts at 0.
        timeline->call(std::max(at, Millis(0)), [shown = _field, name] { shown->signalSound.dispatch(name); });
    }

    void Show::addEvents()
    {
        if (_phase.isFirst()) {
            event(_walkOn, "start");
            sound(_walkOn - KICKOFF_BEFORE, "kickoff");
        }
        const auto ending = std::ranges::find(ENDINGS, _phase.end.type, &Ending::type);
        // An end of another type has neither banner nor sound.
        if (ending != std::end(ENDINGS)) {
            if (ending->banner)
                event(_end, ending->banner);
            sound(_end - ending->before, ending->sound);
        }
        addKicks();
    }

    void Show::addKicks()
    {
        const auto& actions = _phase.ball.actions;
        if (!C::SPORT.soundsEveryKick) {
            // `player` is optional, so == 0 means the player in slot 0 and doesn't match a flight.
            if (!actions.empty() && (actions.front().type == "kick" || actions.front().player == 0))
                sound(_walkOn, "kick");
            return;
        }
        auto at = _walkOn;
        for (std::size_t i = 0; i < actions.size(); ++i) {
            // Sounds when the ball leaves a carrier by a kick; the first action and a flight after
            // a flight stay silent.
            if (i && actions[i - 1].player && !actions[i].player && actions[i].type == "kick")
                sound(at, "kick");
            at += Millis(actions[i].time);
        }
    }

}

Ref<Timeline> CTimeline::createPhaseTimeline(const Ref<Field>& field, MatchPhase phase, int matchId)
{
    const auto name = "phase " + std::to_string(matchId) + "/" + std::to_string(phase.phaseId);
    log<CTimeline>().time(name);
    // Has to happen before Show takes the phase, since it keeps a constant copy. The phase is
    // passed by value, so the caller's own stays as it was.
    cropInGoal(phase);
    Show show(field, std::move(phase));
    show.addPeriod();
    show.addSide(true);
    show.addSide(false);
    show.addBall();
    show.addComments();
    show.addEvents();
    log<CTimeline>().timeEnd(name);
    return show.timeline;
}

// Slot and time are handled as in inServerFrame, so an unknown slot gives the middle of the field
// here too; only x depends on the period.
Point CTimeline::getPlayerCoord(const MatchPhase& phase, bool dom, int slot, double time)
{
    const Point place = inServerFrame(phase, dom, slot, time);
    return { Field::getX(place.x, phase.period), place.y };
}

}
