/*
 * Draws one slot of the map: the building's picture or that of a locked or empty slot, the
 * construction site, the progress bar, the name and level, the tooltip and the collected money.
 * setup() stores what it is given and calls show(), which connects the building's signals and then
 * runs showSite(), showPicture() and showTooltip(). Setting a picture ends in resize(), which
 * places the parts around it. When the building changes, update() clears the view and runs show()
 * again for the same slot. enterFrame() drives the animations and refreshes the bar.
 */
#include "game/building/VBuilding.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "core/MathUtils.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/BuildingKind.h"
#include "game/building/VBuildingActivity.h"
#include "game/building/VBuildingTooltip.h"
#include "game/team/Team.h"
#include "runtime/Timeline.h"
#include "ui/Image.h"

namespace game {

constexpr Color GLOW = 0xaaaaaa, GOLD = 0xffd801;
constexpr Millis GLOW_TIME = 670ms, BOUNCE = 100ms, FADE_IN = 800ms, LOOT_TIME = 1s;
constexpr double BOUNCE_WIDTH = 10, LOOT_UP = 20, LOOT_RISE = 50;
// Offsets of the construction site's pictures from the middle and the lower end of the building's picture.
constexpr double CRANE_DOWN = 23, BACK_UP = 21;
constexpr Point FRONT { -88, -76 }, STADIUM_FRONT { -231, -195 };
constexpr double BACK_X = -79, STADIUM_BACK_X = -235;
// Size of a free stadium slot, which has no picture.
constexpr Point STADIUM_SIZE { 450, 345 };
// The ground accepts touches this far beyond its left and right corners.
constexpr double TOUCH_MARGIN = 10;

void VBuilding::construct()
{
    Container::construct();
    auto& theme = G::theme();
    const auto addText = [this](Ref<Text> text) {
        text->setAutoSizeH(true);
        text->setPixelSnapping(false);
        return put(text).get();
    };
    // Later children are drawn over earlier ones, so the building stands between the back and the
    // front of its site. The bounce in select() scales just what is inside _scaled; the texts, the
    // bar and the tooltip keep their size.
    _scaled = &add<Container>();
    _siteBack = &_scaled->add<Image>();
    _picture = &_scaled->add<Image>();
    _activity = &_scaled->add<VBuildingActivity>();
    _siteFront = &_scaled->add<Image>();
    _name = addText(theme.createText(theme.textSettingsMap));
    _level = addText(theme.createText(theme.textSettingsMapSmall));
    _bar = put(theme.createProgressBarBuilding());
    _bar->label()->setPixelSnapping(false);
    _tooltip = &add<VBuildingTooltip>();
    _loot = addText(theme.createTextWhite());
    _loot->setColor(GOLD);
    _loot->setAlpha(0);
    setHandCursor(true);
    cleanup();
    resize(0, 0);
}

void VBuilding::setup(const Data& data)
{
    data.building.applyTo(_building);
    data.team.applyTo(_team);
    data.home.applyTo(_home);
    double x = this->x(), y = this->y();
    data.x.applyTo(x);
    data.y.applyTo(y);
    setPosition(x, y);
    show();
}

void VBuilding::show()
{
    // From zero, the next enterFrame() fills a visible bar at once instead of up to a second
    // later.
    _untilBar = 0;
    if (!_building)
        return;
    _building->signalUpdated.listen(shown(), [this] { update(); });
    _building->signalPickup.listen(shown(), [this](unsigned amount) { showLoot(amount); });
    _building->signalSelect.listen(shown(), [this](bool selected, bool bounce) { select(selected, bounce); });
    setName("building-" + std::to_string(_building->position));
    if (!_building->isEmpty()) {
        _name->setText(_building->type->name());
        _level->setText(G::lang().t("lib.general.level") + " " + std::to_string(_building->level));
    }
    if (_home && _team) {
        for (Signal<>* signal : { &_team->signalUpdated, &_team->signalMoneyChanged })
            signal->listen(shown(), [this] { showTooltip(); });
    }
    // The site comes before the picture, because showPicture() leads to resize(), which needs to
    // know whether the bar is visible and whether there is a crane to place.
    if (_building->isUnderConstruction())
        showSite();
    showPicture();
    showTooltip();
}

// Shows the same slot anew, which stays selected.
void VBuilding::update()
{
    // These are copied first because cleanup() resets the members and ends the selection.
    const auto building = _building;
    const auto team = _team;
    const bool home = _home, selected = _selected;
    cleanup();
    _building = building;
    _team = team;
    _home = home;
    show();
    if (selected)
        select(true, false);
}

void VBuilding::cleanup()
{
    Container::cleanup();
    // This can make the tooltip visible again, as _hasTip may still be set here. The loop below
    // hides it, so it has to come afterwards.
    select(false, false);
    for (auto* part : each(_siteBack, _siteFront, _crane, _bar, _tooltip)) {
        if (part)
            part->setVisible(false);
    }
    _activity->cleanup();
    _tooltip->cleanup();
    _name->setText({});
    _level->setText({});
    _hasTip = false;
    _loading.reset();
    _building = nullptr;
    _team = nullptr;
    _home = false;
}

void VBuilding::enterFrame(double seconds, bool paused)
{
    if (!paused)
        _activity->advanceTime(seconds);
    if (!paused && _crane && _crane->visible())
        _crane->advanceTime(seconds);
    // The countdown runs while the bar is visible. Below zero it restarts at one second, so the
    // bar is recalculated about once a second and not in each frame.
    if (_bar->visible() && (_untilBar -= seconds) < 0) {
        _untilBar = 1;
        updateBar();
    }
}

void VBuilding::updateBar()
{
    // Loading takes precedence over a construction: the bar then shows the progress of the
    // download, without a time.
    if (_loading) {
        _bar->setProgress(_loading->currentProgress());
        _bar->label()->setText({});
        return;
    }
    // With 50 left of a duration of 200, the progress is 1 - 50 / 200 = 0.75.
    const double left = _building->buildingRemainingTime();
    _bar->setProgress(1 - left / _building->upgradeDuration());
    _bar->label()->setText(Building::timeString(left));
}

void VBuilding::showSite()
{
    const std::string place = _building->position == 0 ? "_stadium" : "";
    for (const auto& [image, name] :
        { std::pair(_siteBack, "construction_back"), { _siteFront, "construction_front" } }) {
        image->setTexture(G::assets().getAtlasTexture(C::buildingAtlas(), name + place));
        image->readjustSize();
        image->setVisible(true);
    }
    _bar->setVisible(true);
    // The crane is created for the first construction and reused later, as cleanup() merely hides
    // it. Its random first frame keeps several sites from moving in step. If its frames are
    // missing, the site shows without it, so other methods check _crane for null.
    if (!_crane) {
        const auto frames = VBuildingActivity::frames("crane", C::buildingAtlas(), "construction_crane");
        if (frames.empty())
            return;
        _crane = _scaled->add<FrameClip>(frames);
        _crane->alignPivot(0.5, 1);
        _crane->setCurrentFrame(MathUtils::randomInt(0, int(frames.size()) - 1));
    }
    _crane->setVisible(true);
}

void VBuilding::showPicture()
{
    const auto common = C::buildingAtlas();
    if (_building->isLocked())
        return setPicture(common, "locked");
    if (_building->isEmpty())
        return setPicture(common, "empty");
    const auto type = _building->typeName();
    const int skin = _building->skin();
    const auto atlas = C::buildingAtlas(type, skin);
    // loadPicture() comes before setPicture() because it shows the bar, which the resize() in
    // setPicture() then takes into account. Until the atlas has arrived, the slot looks empty;
    // update() then leads here again.
    if (!G::assets().getAtlas(atlas)) {
        loadPicture(atlas);
        return setPicture(common, "empty");
    }
    setPicture(atlas, type + "_" + std::to_string(skin));
    _activity->setup(*_building);
}

void VBuilding::setPicture(const std::string& atlas, const std::string& name)
{
    // This also holds while the stadium's own atlas is loading, as showPicture() passes "empty"
    // then. The fixed size gives the slot an area for layout and touches although no picture is
    // visible.
    const bool isFreeStadium = _building->position == 0 && (name == "locked" || name == "empty");
    _picture->setVisible(!isFreeStadium);
    _picture->setTexture(G::assets().getAtlasTexture(atlas, name));
    _picture->readjustSize();
    if (isFreeStadium)
        resize(STADIUM_SIZE.x, STADIUM_SIZE.y);
    else
        resize(_picture->width(), _picture->height());
}

void VBuilding::loadPicture(const std::string& atlas)
{
    _loading = G::assets().loadAtlas(atlas);
    // Falls back to the state without a download. The bar stays if a construction needs it, and
    // resize() with the unchanged size moves the name, level and tooltip to suit the bar's
    // visibility.
    const auto endWaiting = [this] {
        _loading.reset();
        _bar->setVisible(_building->isUnderConstruction());
        resize(w(), h());
    };
    _loading->then(shown(), [this] { update(); }, endWaiting);
    _bar->setVisible(true);
}

void VBuilding::resize(double width, double height)
{
    Container::resize(width, height);
    const double ground = width * C::ISOMETRIC_RATIO;
    const int middle = half(width);
    // construct() calls resize() before there is a building, hence the null check.
    const bool isStadium = _building && _building->position == 0;
    const auto put = [middle](DisplayObject& part, double x, double y) { part.setPosition(middle + x, y); };
    // Centres a part so that it ends at `bottom`, and returns its upper edge, on which the next
    // part can stand. A bar 20 high ends at 0 and returns -20; a level text 15 high then returns
    // -35, where the name ends.
    const auto centre = [&put](DisplayObject& part, double bottom) {
        put(part, -half(part.layoutWidth()), bottom - part.layoutHeight());
        return part.y();
    };
    setPivot(middle, height);
    // Pivot and position are the same point, so the parts don't shift at scale 1. The bounce grows
    // from a point a quarter of the ground's depth above the lower edge.
    _scaled->setPivot(middle, height - std::floor(std::floor(ground) / 4));
    put(*_scaled, 0, _scaled->pivotY());
    put(*_siteBack, isStadium ? STADIUM_BACK_X : BACK_X, height - ground - BACK_UP);
    const Point front = isStadium ? STADIUM_FRONT : FRONT;
    put(*_siteFront, front.x, height + front.y);
    if (_crane)
        put(*_crane, 0, height + CRANE_DOWN);
    const double barTop = centre(*_bar, 0);
    centre(*_name, centre(*_level, _bar->visible() ? barTop : 0));
    // The tooltip stands above the progress bar of a construction.
    put(*_tooltip, 0, _bar->visible() ? barTop : std::floor(height / 4));
}

void VBuilding::showTooltip()
{
    if (!_home)
        return;
    const auto tip = BuildingTip::of(*_building, _team);
    const double active = _building->activeRemainingTime();
    // Each call replaces the timer. NaN means that there is no end to wait for, so the handle
    // stays empty.
    _onIdle = std::isnan(active) ? Handle() : delayedCall(shown(), Millis(active), [this] { showTooltip(); });
    // A fade-in left from an earlier call would otherwise go on changing the alpha set below.
    endTweensOf(*_tooltip);
    _hasTip = !tip.type.empty();
    _tooltip->setVisible(_hasTip && !_selected);
    if (!_hasTip)
        return;
    _tooltip->setup({ .building = _building, .type = tip.type, .text = tip.text, .textColor = tip.color });
    const bool waits = tip.delay > 0;
    _tooltip->setAlpha(waits ? 0 : 1);
    if (waits)
        tween(*_tooltip, FADE_IN).to(ALPHA, 1).delay(Millis(tip.delay));
}

void VBuilding::select(bool selected, bool bounce)
{
    _selected = selected;
    _name->setVisible(selected);
    _level->setVisible(selected);
    _tooltip->setVisible(_hasTip && !selected);
    if (_glow)
        _glow->stop();
    _glow = nullptr;
    if (!selected)
        return;
    _glow = make<CycledAnimationColor>(
        std::vector<Ref<DisplayObject>> { _picture, _activity }, WHITE, GLOW, GLOW_TIME, quadInOut);
    _glow->play();
    if (!bounce)
        return;
    // The bounce adds the same width to buildings of different sizes: at a width of 200, the scale
    // is 210 / 200 = 1.05.
    const double swollen = (w() + BOUNCE_WIDTH) / w();
    endTweensOf(*_scaled);
    timeline(life())
        .append(tween(*_scaled, BOUNCE).to(SCALE_X, swollen).to(SCALE_Y, swollen).ease(linear))
        .append(tween(*_scaled, BOUNCE).to(SCALE_X, 1).to(SCALE_Y, 1).ease(linear));
}

void VBuilding::showLoot(unsigned amount)
{
    _hasTip = false;
    _tooltip->setVisible(false);
    _loot->setText(LangUtils::money(G::lang(), amount));
    // The money starts above the name if that is visible, otherwise near the top of the picture.
    // With a height of 200 and no selection, it rises from 50 - 20 = 30 to -20.
    const double from = (_selected ? _name->y() : std::floor(h() / 4)) - LOOT_UP;
    _loot->setX(half(w()) - half(_loot->width()));
    // A second pickup within a second restarts the animation instead of competing with the first
    // one.
    endTweensOf(*_loot);
    tween(*_loot, LOOT_TIME).from(Y, from).to(Y, from - LOOT_RISE).ease(cubicOut);
    tween(*_loot, LOOT_TIME).from(ALPHA, 1).to(ALPHA, 0).ease(expoIn);
}

double VBuilding::groundMiddle() const { return w() * C::ISOMETRIC_RATIO / 2; }
DisplayObject* VBuilding::tooltip() const { return _hasTip ? _tooltip : nullptr; }

DisplayObject* VBuilding::hitTest(Point point)
{
    if (!visible())
        return nullptr;
    // The ground is a rhombus whose lowest corner touches the picture's lower edge. The two
    // distances from its middle, each as a share of the half axis, add up to 1 on its border. At a
    // width of 200 the limit is 110 / 100 = 1.1, which puts the side corners 10 further out.
    const double across = w() / 2, up = groundMiddle();
    const double distance = std::abs(point.x - across) / across + std::abs(point.y - (h() - up)) / up;
    if (distance <= (across + TOUCH_MARGIN) / across)
        return this;
    // A tooltip still waiting for its fade-in has alpha 0 and takes no touches. The point is
    // converted to the tooltip's own coordinates before the test.
    const bool hasTooltip = _tooltip->visible() && _tooltip->alpha() > 0;
    return hasTooltip && _tooltip->hitTest(_tooltip->matrix().inverse() * point) ? this : nullptr;
}

Rectangle VBuilding::boundsThrough(const Matrix& matrix) const { return matrix.around({ 0, 0, w(), h() }); }

}
