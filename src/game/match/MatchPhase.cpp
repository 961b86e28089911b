/*
 * Converts the JSON of a replay phase into typed objects, with a constructor for each nested part
 * that reads its own piece. Small helpers stand between the JSON and the fields: they replace
 * unusable numbers, limit durations and keep missing values apart from zero. The rest of the code
 * can then calculate with positions and durations without checking them again. Afterwards
 * clockAfter converts time within a phase to the clock of the match.
 */
#include "game/match/MatchPhase.h"

#include "core/JSONUtils.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/match/Match.h"
#include "runtime/Loop.h"
#include "runtime/Numbers.h"

#include <algorithm>

namespace game {

// Longest duration that is accepted from the server.
constexpr double LONGEST = C::HOUR;

// The field starts as zero, false or empty, so it has a defined value even if the conversion
// doesn't set it.
template <class T = double> static T read(const Value& value)
{
    T field {};
    JSONUtils::setTypedValue(field, value, {});
    return field;
}

// Returns the number, or 0 if the value is missing or not finite.
static double real(const Value& value)
{
    const double number = read(value);
    return std::isfinite(number) ? number : 0;
}

// real() has to come first, because clamp would let NaN through. A negative value becomes 0 and
// two hours become one.
static double span(const Value& value) { return std::clamp(real(value), 0.0, LONGEST); }

// Keeps a missing value apart from 0 or false. Slot 0 is a real player, while a ball action
// without a player is a flight.
template <class T> static std::optional<T> given(const Value& value)
{
    return value.isNothing() ? std::nullopt : std::optional(read<T>(value));
}

// Anything but a list gives an empty vector, so callers can loop without a check.
template <class T> static std::vector<T> list(const Value& json)
{
    std::vector<T> items;
    if (json.isList())
        for (const Value& item : json.items())
            items.emplace_back(item);
    return items;
}

MatchComment::MatchComment(const Value& json)
    : type(read<std::string>(json["type"]))
    , time(span(json["time"]))
    , playerId(read<int>(json["playerId"]))
    , playerId2(read<int>(json["playerId2"]))
    , teamId(read<int>(json["teamId"]))
    , dom(given<bool>(json["dom"]))
    , name(read<std::string>(json["name"]))
{
    // "foul.2" becomes the type "foul" and the wording ".2". Without a dot, find returns npos, min
    // turns it into the length, and the wording is empty. The wording must be copied before the
    // type is cut.
    const auto end = std::min(type.find('.'), type.size());
    wording = type.substr(end);
    type.resize(end);
}

MatchPhase::Action::Action(const Value& json)
    : x(real(json["x"]))
    , y(real(json["y"]))
    , time(span(json["time"]))
    , delay(span(json["delay"]))
{
}

MatchPhase::BallAction::BallAction(const Value& json)
    : Action(json)
    , player(given<int>(json["player"]))
    , dom(given<bool>(json["dom"]))
    , type(read<std::string>(json["type"]))
{
}

// The player is read from the same JSON object as the track itself.
MatchPhase::Track::Track(const Value& json)
    : playerId(read<int>(json["playerId"]))
    , x(real(json["x"]))
    , y(real(json["y"]))
    , actions(list<Action>(json["actions"]))
    , player(json)
{
}

MatchPhase::Side::Side(const Value& json)
    : players(list<Track>(json["players"]))
    , showStrategies(read<bool>(json["showStrategies"]))
{
}

MatchPhase::Ball::Ball(const Value& json)
    : x(real(json["x"]))
    , y(real(json["y"]))
    , player(read<int>(json["player"]))
    , dom(read<bool>(json["dom"]))
    , actions(list<BallAction>(json["actions"]))
{
}

MatchPhase::End::End(const Value& json)
    : type(read<std::string>(json["type"]))
    , dom(read<bool>(json["dom"]))
    , player(read<int>(json["player"]))
    , own(read<bool>(json["own"]))
{
}

// nextPhaseTime moves from the calendar to the clock of the loop: a phase due 3000 ms from now
// gets the loop's elapsed time plus 3000. The match time has no upper limit, unlike the durations.
MatchPhase::MatchPhase(const Value& json)
    : phaseId(read<int>(json["phaseId"]))
    , time(std::max(real(json["time"]), 0.0))
    , duration(span(json["duration"]))
    , transitionDuration(span(json["transitionDuration"]))
    , delay(span(json["delay"]))
    , latency(span(json["latency"]))
    , period(read<int>(json["period"]))
    , phase(read<int>(json["phase"]))
    , x0(read(json["x0"]))
    , xObjective(read(json["xObjective"]))
    , scoreDom(read<int>(json["scoreDom"]))
    , scoreExt(read<int>(json["scoreExt"]))
    , nextPhaseTime(Loop::current().clock().elapsed() + Millis(read(json["nextPhaseTime"]) - TimeUtils::now()))
    , nextPeriod(read<int>(json["nextPeriod"]))
    , nextPhase(read<int>(json["nextPhase"]))
    , nextX0(read(json["nextX0"]))
    , nextXObjective(read(json["nextXObjective"]))
    , nextKick(read<bool>(json["nextKick"]))
    , match(json["match"])
    , end(json["end"])
    , dom(json["dom"])
    , ext(json["ext"])
    , ball(json["ball"])
    , comments(list<MatchComment>(json["comments"]))
{
}

double MatchPhase::clockAfter(double elapsed) const
{
    // The first phase starts the clock at 0 once the transition is over: with a transition of
    // 2000, 5000 elapsed gives 3000.
    if (isFirst())
        return std::max(0.0, std::min(duration, elapsed - transitionDuration));
    // The clock stands still during the delay and stops at the end of the phase. With time 60000,
    // delay 1500 and duration 8000, 1000 elapsed gives 60000, 5000 gives 63500 and 20000 gives
    // 66500.
    const double clock = time + std::max(0.0, std::min(duration, elapsed) - delay);
    // The end of a quarter is also the start of the next one. An extra point may still be kicked then.
    const bool hasQuarter = C::SPORT.hasQuarters && period > 0;
    // With quarters of 180000 ms, period 2 ends at 359999. One millisecond more and timeString,
    // left to find the period by the time, would show the third quarter.
    return hasQuarter ? std::min(clock, period * Match::quarterDuration() - 1) : clock;
}

}
