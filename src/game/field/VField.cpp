/*
 * Draws a Field as a pitch with goals, shadows, players and balls, scaled to the size of the view.
 * The children of _container are placed in field units, while _mask and _frame follow the visible
 * part of the pitch in the view's own points. setup() takes a view from the recycler for each
 * player and ball, and addElement() undoes the scale and rotation of _container on it. resize()
 * leads to position(), which chooses the scale, cuts the picture and adds the views again, since
 * that undoing depends on the scale. enterFrame() then brings the views to their places.
 */
#include "game/field/VField.h"

#include "core/MathUtils.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/field/VFieldBackground.h"
#include "game/field/VFieldBall.h"
#include "game/field/VFieldPlayer.h"
#include "ui/Image.h"

#include <algorithm>
#include <ranges>

namespace game {

// Points in the pictures of the goal and its shadow that are placed on the goal line.
constexpr double GOAL_INSET = 5;
constexpr Point GOAL_SHADOW { 96, 92 };
constexpr double FRAME_REACH = 2; // how far the frame reaches beyond the visible area

void VField::construct()
{
    Container::construct();
    _clip = &add<Group>();
    _mask = make<Quad>(1, 1);
    _clip->setMask(_mask);
    _frame = &add<Image>(G::theme().shadowTexture);
    _frame->setTouchable(false);

    _container = &_clip->add<Group>();
    // With the pivot in the middle of the field, position() can scale and turn the pitch about
    // that point and put it in the middle of the view.
    _container->setPivot(C::FIELD_WIDTH() / 2, C::FIELD_HEIGHT() / 2);
    _pitch = &_container->add<VFieldBackground>();
    // Must come before addShadows(), which reads the scale and the bounds that this gives the
    // pitch.
    _pitch->resize(C::FIELD_WIDTH(), C::FIELD_HEIGHT());
    addGoals();
    _elements = &_container->add<Group>();
    addShadows();
    _hovering = &_container->add<Group>();
}

void VField::addGoals()
{
    const auto goal = G::theme().texture("goal_left", "field");
    const double scale = GOAL_SCALE * C::GOAL_RANGE() * 2 / goal->height();
    const auto put = [&](const Ref<Texture>& picture, Point anchor) {
        for (const bool isLeft : { true, false }) {
            auto& image = _container->add<Image>(picture);
            image.setPivot(anchor.x, anchor.y);
            // The negative scale mirrors the picture about its pivot, so one anchor serves both
            // ends.
            image.setScaleX(isLeft ? scale : -scale);
            image.setScaleY(scale);
            image.setX(isLeft ? -C::GOAL_X : C::FIELD_WIDTH() + C::GOAL_X);
            image.setY(C::FIELD_HEIGHT() / 2);
        }
    };
    if (const auto shadow = G::assets().getAtlasTexture("field", "goal_left_shadow"))
        put(shadow, GOAL_SHADOW);
    put(goal, { goal->width() - GOAL_INSET, goal->height() / 2 });
}

// Adds the shadows of the stands, which also cover the players.
void VField::addShadows()
{
    const auto shadow = G::assets().getAtlasTexture("field", "field_shadow");
    if (!shadow)
        return;
    for (const int side : { 1, -1 }) {
        auto& image = _container->add<Image>(shadow);
        // The pivot is the lower right corner, so the picture and its mirror image meet at the
        // middle of the field.
        image.setPivot(shadow->width(), shadow->height());
        image.setScaleX(side * _pitch->scaleX());
        image.setScaleY(_pitch->scaleX());
        image.setPosition(C::FIELD_WIDTH() / 2, _pitch->getBounds().bottom());
        image.setTouchable(false);
    }
}

void VField::setup(const Data& data)
{
    data.field.applyTo(_field);
    recycleElements();
    if (!_field)
        return;
    // The first team is added last and so lies above the others, and the balls come above the
    // players. In a line-up, enterFrame() sorts the views instead.
    for (const auto& team : _field->teams | std::views::reverse)
        for (const auto& player : team->players)
            show<VFieldPlayer>(player);
    for (const auto& ball : _field->balls)
        show<VFieldBall>(ball);
    enterFrame(0);
}

void VField::cleanup()
{
    Container::cleanup();
    recycleElements();
    _field = nullptr;
}

template <class View, class Element> void VField::show(const Ref<Element>& element)
{
    const auto view = _recycler.get<View>();
    view->setup(_field, element);
    addElement(view);
}

void VField::addElement(const Ref<VFieldElement>& view)
{
    // At a container scale of 4 the view gets 0.25, so its content keeps its size in points
    // however large the field is drawn.
    view->setScale(1 / _container->scale());
    view->setRotation(-_container->rotation());
    (_field->mode == Field::MODE_COMPOSITION ? _hovering : _elements)->addChild(view);
}

void VField::recycleElements()
{
    for (const auto& view : _recycler.elements())
        view->cleanup();
    _recycler.recycleAll();
    _elements->removeChildren();
    _hovering->removeChildren();
}

void VField::enterFrame(double seconds)
{
    for (const auto& view : _recycler.elements())
        view->enterFrame(seconds);
    // Cards further right, then further down, lie above the others; those less than a unit apart keep their order.
    _hovering->sortChildren([](const DisplayObject& a, const DisplayObject& b) {
        // The height only decides at equal x: (30, 20) against (30, 32) gives -12, so the first
        // card lies below the second.
        return double(toInt(a.x() == b.x() ? a.y() - b.y() : a.x() - b.x()));
    });
}

// Measures _frame because the pitch itself goes on beyond the mask. The result includes
// FRAME_REACH on each side.
Rectangle VField::boundsThrough(const Matrix& matrix) const { return _frame->boundsThrough(matrix * _frame->matrix()); }

void VField::resize(double width, double height)
{
    Container::resize(width, height);
    position();
}

void VField::readjustSize() { resize(_mask->width(), _mask->height()); }

// Returns the scale at which the picture covers the view, unless that would cut off parts of the field or its margins.
double VField::fittingScale() const
{
    const double length = vertical ? h() : w(), breadth = vertical ? w() : h();
    const double fieldW = C::FIELD_WIDTH(), fieldH = C::FIELD_HEIGHT();
    const double marginsW = fieldW + 2 * MARGIN_H, marginsH = fieldH + 2 * MARGIN_V;
    const double ratio = length / breadth;
    // For a field of 100 by 60 units, shown as 856 by 507 points in a picture of 1000 by 600, a
    // view of 900 by 600 has the ratio 1.5, under the limit of about 1.6, so the length with
    // margins decides: 900 / 112 = 8.04. At 960 by 600 the picture's height fills the breadth:
    // 8.45. At 1200 by 600 the ratio 2 exceeds 1.74, and the breadth with margins decides: 600 /
    // 68 = 8.82.
    const auto fit = [&] {
        if (ratio < _pitch->textureW() / _pitch->textureH()) {
            if (ratio < marginsW / fieldW * _pitch->fieldW() / _pitch->textureH())
                return length / marginsW;
            return breadth * _pitch->fieldH() / _pitch->textureH() / fieldH;
        }
        if (ratio > _pitch->textureW() / (_pitch->fieldH() * marginsH / fieldH))
            return breadth / marginsH;
        return length * _pitch->fieldW() / _pitch->textureW() / fieldW;
    }();
    // Goes in a straight line from the fit to the zoomed scale: between 5.36 and 5.88, a zoom of
    // 0.5 gives 5.62.
    return isSet(zoom) ? fit + zoom * (std::min(length, breadth) / marginsH - fit) : fit;
}

void VField::position()
{
    // An empty view has no ratio to fit. Put this way round, the test also stops a size that is
    // NaN.
    if (!(w() > 0 && h() > 0))
        return;
    _container->setScale(fittingScale());
    _container->setRotation(vertical ? -MathUtils::PI_2 : 0);
    _container->setPosition(w() / 2, h() / 2);

    // The bounds depend on the scale, rotation and position of _container, so these have to be set
    // first.
    const auto seen = Rectangle { 0, 0, w(), h() }.cutTo(_pitch->getBounds(*_clip));
    const auto frame = [](DisplayObject& object, const Rectangle& area, double reach) {
        object.setPosition(area.x - reach, area.y - reach);
        object.setSize(area.width + 2 * reach, area.height + 2 * reach);
    };
    frame(*_mask, seen, 0);
    frame(*_frame, seen, FRAME_REACH);

    if (!_field)
        return;
    // Views that were set up for the former scale or rotation would have the wrong size or lean
    // over. The frame that follows also redraws the arrows, whose length depends on the scale.
    for (const auto& view : _recycler.elements())
        addElement(view);
    enterFrame(0);
}

}
