/*
 * Turns drags on a field view into changes of players, ways and balls. When a touch goes down,
 * findGrip picks the nearest part that the field's mode lets you edit, and _held keeps it. Moves
 * then put that part at the touch, within the field's limits, and bring the ball and the legs of
 * the way in line with it. _held outlives the touch, because ensureFreeBall still asks what was
 * held. FieldBall::t tells where a carried ball is on a way: 0 to 1 along the first leg, above 1
 * to 2 along the second.
 */
#include "game/field/CStrategyEditor.h"

#include "core/MathUtils.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/field/VField.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

namespace game {

// Distances in field units.
constexpr double REACH = 5; // how close a touch must be to what it takes hold of
constexpr double MIDDLE_REACH = 2;
constexpr double SHORTEST_LEG = 5;
// What is dragged stays this far above the finger, so that the finger doesn't hide it.
constexpr double ABOVE_FINGER = 5;
constexpr double BALL_MARGIN = 4; // how far a ball may fly beyond the lines
// The gap between the two keeps a ball from flickering between carried and free: at 4 units from a
// way, a carried ball stays on it and a free ball stays free.
constexpr double LOSES_BALL = 5, TAKES_BALL = 3;
// Puts the end of a way a little to the right of its place. Where a player has no way yet, a touch to his right then
// takes the end and draws a way.
constexpr double ENDS_RIGHT = 1e-7;

CStrategyEditor::CStrategyEditor(CMain& root, Ref<VField> view)
    : CController(root)
    , _touch(make<TouchListener>())
{
    _touch->dragDistance = 0;
    _touch->down = [this] { _held = findGrip(_touch->startPoint()); };
    _touch->move = [this] { move(); };
    _touch->up = [this] { ensureFreeBall(); };
    setVfield(std::move(view));
}

void CStrategyEditor::setVfield(Ref<VField> view)
{
    _vfield = std::move(view);
    _touch->listen(&_vfield->container());
}

void CStrategyEditor::onDispose()
{
    // The listener goes first, since its callbacks reach the field through _vfield, which is null
    // afterwards.
    _touch->dispose();
    _held = {};
    _vfield = nullptr;
}

Field& CStrategyEditor::field() const { return *_vfield->field(); }

CStrategyEditor::Grip CStrategyEditor::findGrip(Point touch) const
{
    const bool offensive = field().mode == Field::MODE_STRATEGY_OFFENSIVE;
    Grip nearest;
    double best = REACH;
    const auto consider = [&](const Ref<FieldElement>& element, Part part, Point at, double reach = REACH) {
        const double distance = MathUtils::distance(touch, at);
        // Drops what is farther than the best so far, so at equal distance the later candidate
        // wins. A touch 3 units to the right of a player without a way is 1e-7 nearer to the end,
        // and the place, considered next, can't replace it.
        if (distance > best || distance > reach)
            return;
        best = distance;
        nearest = { element, part };
    };
    const auto considerWay = [&](const Ref<FieldElement>& element) {
        if (element->arrow2())
            consider(element, Part::End2, { element->xf2() + ENDS_RIGHT, element->yf2() });
        if (element->arrow())
            consider(element, Part::End, { element->xf() + ENDS_RIGHT, element->yf() });
        if (!offensive)
            consider(element, Part::Place, { element->x, element->y });
    };
    for (const auto& side : field().teams)
        for (const auto& player : side->players) {
            const bool isFixed = field().mode == Field::MODE_STRATEGY_DEFENSIVE && !player->isHome();
            if (!player->visible() || isFixed)
                continue;
            // A player who stands still has no way that could be bent.
            if (offensive && player->arrow() && !player->arrow2() && std::hypot(player->dx, player->dy) >= SHORTEST_LEG)
                consider(player, Part::Middle, { (player->x + player->xf()) / 2, (player->y + player->yf()) / 2 },
                    MIDDLE_REACH);
            considerWay(player);
        }
    // Balls come after the players, so a ball exactly on its carrier's place wins the tie and can
    // be pulled off him.
    if (!offensive)
        for (const auto& ball : field().balls)
            considerWay(ball);
    return nearest;
}

void CStrategyEditor::move()
{
    if (!_held.element)
        return;
    const auto ball = dynamic_cast<FieldBall*>(_held.element.get());
    Point target = _touch->stopPoint();
    // Touches with negative ids are of the mouse, which hides nothing.
    if (cmain.external().device->isTactile() && _touch->touches().front()->id >= 0)
        target.y -= ABOVE_FINGER;
    // The end of a flight may leave the field by the margin, but the place where the ball lies may
    // not.
    const double margin = ball && _held.part != Part::Place ? BALL_MARGIN : 0;
    moveHeldPart({ Field::clampX(target.x, margin), Field::clampY(target.y, margin) });
    if (field().mode == Field::MODE_STRATEGY_DEFENSIVE)
        _held.element->x = std::max(_held.element->x, C::FIELD_WIDTH() / 2);
    if (ball)
        slideBall(*ball);
    else
        moveCarriedBall(static_cast<const FieldPlayer&>(*_held.element));
    mergeLegs();
}

// Legs are stored relative to where they begin. Moving the place therefore takes the whole way
// along, and moving the first end takes the second leg along.
void CStrategyEditor::moveHeldPart(Point target)
{
    auto& way = *_held.element;
    switch (_held.part) {
    case Part::Place:
        way.x = target.x;
        way.y = target.y;
        break;
    case Part::End:
        way.dx = target.x - way.x;
        way.dy = target.y - way.y;
        break;
    case Part::End2:
        way.dx2 = target.x - way.xf();
        way.dy2 = target.y - way.yf();
        break;
    case Part::Middle:
        // Bends the way and keeps its end.
        const auto known = [](double leg) { return isSet(leg) ? leg : 0; };
        // The second leg has to be worked out while dx still holds the old value. A way from x =
        // 10 with dx = 20 that is bent at 18 gets dx2 = 10 + 20 + 0 - 18 = 12 and then dx = 8, so
        // it still ends at 30.
        way.dx2 = way.x + way.dx + known(way.dx2) - target.x;
        way.dy2 = way.y + way.dy + known(way.dy2) - target.y;
        way.dx = target.x - way.x;
        way.dy = target.y - way.y;
        break;
    }
}

static Point pointOn(Point from, Point to, double share)
{
    return { from.x + share * (to.x - from.x), from.y + share * (to.y - from.y) };
}

struct Leg {
    Leg(const FieldElement& way, bool isSecond_)
        : from(isSecond_ ? Point { way.xf(), way.yf() } : Point { way.x, way.y })
        , to(isSecond_ ? Point { way.xf2(), way.yf2() } : Point { way.xf(), way.yf() })
        , isSecond(isSecond_)
    {
    }

    Point from;
    Point to;
    bool isSecond;
};

// Keeps the ball's share of its leg while the way changes. With t = 1.25 the ball stays a quarter
// down the second leg, wherever that leg now runs.
void CStrategyEditor::moveCarriedBall(const FieldPlayer& player)
{
    if (!player.ball)
        return;
    auto& ball = *player.ball;
    const Leg leg(player, ball.t > 1);
    const Point at = pointOn(leg.from, leg.to, leg.isSecond ? ball.t - 1 : ball.t);
    ball.x = at.x;
    ball.y = at.y;
}

// Moves the ball to the nearest point of the leg.
static void snapTo(FieldBall& ball, const Leg& leg)
{
    const Point at = MathUtils::nearestPointOnSegment({ ball.x, ball.y }, leg.from, leg.to);
    const double length = MathUtils::distance(leg.from, leg.to);
    ball.t = (length > 0 ? MathUtils::distance(leg.from, at) / length : 0) + (leg.isSecond ? 1 : 0);
    ball.x = at.x;
    ball.y = at.y;
}

void CStrategyEditor::slideBall(FieldBall& ball)
{
    const Point place { ball.x, ball.y };
    if (ball.player) {
        const Leg leg(*ball.player, ball.t > 1);
        if (MathUtils::distanceToSegment(place, leg.from, leg.to) <= LOSES_BALL)
            return snapTo(ball, leg);
        // Both links have to be cut, the player's and the ball's. The ball stays where it was
        // dragged, and a player can take it from the next move on.
        ball.player->ball = nullptr;
        ball.player = nullptr;
        return;
    }
    FieldPlayer* carrier = nullptr;
    std::optional<Leg> way;
    double nearest = TAKES_BALL;
    for (const auto& player : field().teams.front()->players)
        for (const bool isSecond : { false, true }) {
            const Leg leg(*player, isSecond);
            const double distance = MathUtils::distanceToSegment(place, leg.from, leg.to);
            // Written as a negation so that a distance that is not a number is skipped too. At the
            // bend both legs are equally near, and the first one wins.
            if (!(distance < nearest))
                continue;
            nearest = distance;
            carrier = player.get();
            way = leg;
        }
    if (!carrier)
        return;
    // A player carries one ball at most, so the one he had becomes free.
    if (carrier->ball)
        carrier->ball->player = nullptr;
    carrier->ball = Ref(&ball);
    ball.player = carrier;
    snapTo(ball, *way);
}

void CStrategyEditor::mergeLegs()
{
    auto& way = *_held.element;
    const bool hasSecond = isSet(way.dx2) || isSet(way.dy2);
    if (!hasSecond || std::min(std::hypot(way.dx, way.dy), std::hypot(way.dx2, way.dy2)) >= SHORTEST_LEG)
        return;
    // The legs add up, so the end stays in place: (10, 0) and (3, 2) become (13, 2), as the second
    // is just 3.6 long.
    way.dx += way.dx2;
    way.dy += way.dy2;
    way.dx2 = way.dy2 = 0;
    // The rest of the drag moves the end of the joined way; a hold on End2 or Middle would split
    // it again with the next move.
    _held.part = Part::End;
}

void CStrategyEditor::ensureFreeBall()
{
    const auto& balls = field().balls;
    const bool touchesBall = balls.empty() || dynamic_cast<const FieldBall*>(_held.element.get());
    if (field().mode != Field::MODE_STRATEGY || !touchesBall
        || !std::ranges::all_of(balls, [](const auto& ball) { return ball->player; }))
        return;
    const auto ball = make<FieldBall>(field());
    ball->x = C::FIELD_WIDTH() / 2;
    ball->y = C::FIELD_HEIGHT() / 2;
    field().addBall(ball);
    _vfield->setup({ .field = _vfield->field() });
}

}
