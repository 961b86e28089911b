/*
 * Holds what a field shows and reports changes through signals. showPhase(), addComment() and
 * setChoice() store the new state before they dispatch, so listeners can read it. fromStrategy()
 * fills the teams from a drawn play and needs init() to have run, since it expects two teams.
 */
#include "game/field/Field.h"

#include "core/MathUtils.h"
#include "game/C.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/strategy/Strategy.h"
#include "runtime/Loop.h"

namespace game {

double Field::clampX(double x, double margin) { return MathUtils::clamp(x, -margin, C::FIELD_WIDTH() + margin); }
double Field::clampY(double y, double margin) { return MathUtils::clamp(y, -margin, C::FIELD_HEIGHT() + margin); }

// Mirroring is its own inverse, so it serves both directions: on a width of 100, 30 becomes 70 in
// period 2, and 70 becomes 30.
double Field::getX(double value, int period) { return sidesInverted(period) ? C::FIELD_WIDTH() - value : value; }

void Field::init()
{
    const auto ball = make<FieldBall>(*this);
    ball->x = C::FIELD_WIDTH() / 2;
    ball->y = C::FIELD_HEIGHT() / 2;
    addBall(ball);
    teams = { make<FieldTeam>(*this), make<FieldTeam>(*this) };
}

void Field::addBall(Ref<FieldBall> ball)
{
    ball->field = this;
    balls.push_back(std::move(ball));
}

void Field::fromStrategy(const Ref<Strategy>& strategy)
{
    if (!strategy)
        return;
    // Must happen before the teams are filled, because each player with a ball adds a new one
    // here.
    balls.clear();
    teams.at(0)->fromStrategy(strategy->me);
    teams.at(1)->fromStrategy(strategy->opponent);
    if (!C::SPORT.hasPlays) {
        mode = strategy->isBase() ? MODE_STRATEGY_BASE : MODE_STRATEGY;
        return;
    }
    mode = strategy->offensive ? MODE_STRATEGY_OFFENSIVE : MODE_STRATEGY_DEFENSIVE;
    teams[0]->setPosts(strategy->type);
    // The opponent gets the same formation number: "A3" is met by "D3". substr(1) would throw on
    // an empty type.
    teams[1]->setPosts((strategy->offensive ? "D" : "A") + strategy->type.substr(strategy->type.empty() ? 0 : 1));
}

void Field::setPhase(int down, double startX, double objectiveX)
{
    const double from = getX(startX, period), to = getX(objectiveX, period);
    // NaN never equals itself, so without its own test a missing objective would dispatch on every
    // call.
    if (down == phase && (MathUtils::isNaN(objectiveX) || (from == start && to == objective)))
        return;
    phase = down;
    start = from;
    objective = to;
    signalPhase.dispatch(phase, start, objective);
}

void Field::showPhase(const MatchPhase& told)
{
    // Comes first, because setPhase() mirrors by this period.
    period = told.period;
    setPhase(told.phase, told.x0, told.xObjective);
}

void Field::addComment(MatchComment made)
{
    comments.push_back(std::move(made));
    signalComment.dispatch(comments.back());
}

void Field::removeLastComment()
{
    comments.pop_back();
    signalCommentRemoved.dispatch();
}

Millis Field::Choice::left() const { return std::max(Millis(0), end - Loop::current().clock().elapsed()); }

void Field::setChoice(Choice open)
{
    choice = std::move(open);
    signalStrategy.dispatch();
}

}
