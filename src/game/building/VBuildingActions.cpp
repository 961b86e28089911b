/*
 * Offers the actions for the selected slot as a row of buttons. setup() stores the data and the
 * functions behind the buttons, and update() then decides which buttons are visible and fills in
 * prices, stock and times. Countdowns keep prices and times current between updates. show() slides
 * the row in and calls update() when the building or the team's money changes; hide() slides it
 * out and stops listening. Horizontal places come from the layout and heights from the sliding,
 * and the two are kept apart.
 */
#include "game/building/VBuildingActions.h"

#include "core/Lang.h"
#include "core/Promises.h"
#include "core/TimeUtils.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/BuildingKind.h"
#include "game/team/Team.h"
#include "game/view/warn.h"
#include "ui/Button.h"

namespace game {

constexpr double LABEL_DOWN = 5, ICON_RIGHT = 6, ICON_Y = 20, TAG_UP = 30, SMALL_TAG_UP = 15;
// Small buttons end at the same height as large ones.
constexpr double SMALL_DOWN = 30;
constexpr Millis STEP = 50ms, SLIDE_IN = 250ms, SLIDE_OUT = 300ms;

// Fixed description of a button. `name` serves as the display object's name and for getButton();
// `fn` points to the field of Data that holds the button's function.
struct VBuildingActions::Kind {
    const char* name;
    IfGiven<Action> Data::* fn;
    const char* icon;
    const char* label = nullptr; // key of a large button's text; null for a small button
    const char* tag = nullptr;
};

// The order must match the enum Id, because Id values index both this table and _buttons. The
// unlock buttons have no `fn`, since they share one function with a parameter, which setup()
// binds. The icon of "open" and the tag of "heals" are placeholders that showOpen() and
// watchHeals() fill.
const std::array<VBuildingActions::Kind, VBuildingActions::COUNT> VBuildingActions::KINDS { {
    { "details", &Data::detailsFn, "stadium_small_question" },
    { "move", &Data::moveFn, "stadium_small_move" },
    { "cancel", &Data::cancelFn, "stadium_small_pause" },
    { "delete", &Data::deleteFn, "stadium_small_delete" },
    { "unlock", nullptr, "stadium_dollar", "unlock", "icon_small_money" },
    { "unlockPremium", nullptr, "stadium_dollar", "unlock", "icon_small_premium" },
    { "build", &Data::buildFn, "stadium_build", "build" },
    { "upgrade", &Data::upgradeFn, "stadium_build", "upgrade", "icon_small_money" },
    { "accelerate", &Data::accelerateFn, "stadium_build", "accelerate", "icon_small_premium" },
    { "pickup", &Data::pickupFn, "stadium_collect", "pickup" },
    { "open", &Data::openFn, "empty", "open" },
    { "heals", &Data::healsFn, "icon_big_heals", nullptr, "empty" },
} };

// Places the icon a little right of the middle.
static void placeIcon(Button& button)
{
    Image& icon = *button.iconImage();
    icon.centerPivot();
    icon.setPivotX(icon.pivotX() - ICON_RIGHT);
    icon.setPosition(half(button.w()), ICON_Y);
}

void VBuildingActions::addIcon(Button& large, const Ref<Texture>& icon)
{
    // The label moves from its present place, so a second call would push it down by another 5.
    large.label()->setY(large.label()->y() + LABEL_DOWN);
    large.iconInLayout = false;
    large.addIconImage(icon);
    placeIcon(large);
}

void VBuildingActions::construct()
{
    Container::construct();
    for (std::size_t id = 0; id < COUNT; ++id) {
        const auto button = put(createButton(KINDS[id]));
        button->setVisible(false);
        _buttons[id] = button.get();
    }
    _layout.emplace(*this, 0, "center", "bottom");
    // Measured after the buttons are in place. The pivot puts the row's upper edge at its
    // position, and show() later raises the buttons by this height.
    const Rectangle bounds = getBounds(*this);
    setH(bounds.height);
    setPivotY(bounds.y);
    setVisible(false);
    _sliding = Ref<Timeline>(timeline(life()));

    // Keeps taps on the buttons from reaching the map.
    _touch = make<TouchListener>(this);
    _touch->click = [this] {
        _touch->event()->stopPropagation();
        _clickFn();
    };
}

Ref<Button> VBuildingActions::createButton(const Kind& kind)
{
    auto& theme = G::theme();
    const auto button = kind.label
        ? theme.createButtonStadium(G::lang().t(std::string("building.action.") + kind.label))
        : theme.createButtonStadiumSmall(theme.texture(kind.icon));
    button->setName(kind.name);
    if (kind.label) {
        addIcon(*button, theme.texture(kind.icon));
    } else {
        // A negative pivot moves the button down without changing its y, so slide() can give small
        // and large buttons the same target.
        button->setPivotY(-SMALL_DOWN);
    }
    if (kind.tag) {
        button->addTag(theme.createIconLabelWhiteSmall(theme.texture(kind.tag)));
        button->centerTag();
        button->tag()->setY(button->h() - (kind.label ? TAG_UP : SMALL_TAG_UP));
    }
    return button;
}

void VBuildingActions::setup(const Data& data)
{
    data.building.applyTo(_building);
    data.team.applyTo(_team);
    data.unlockPrice.applyTo(_unlockPrice);
    data.unlockPremiumPrice.applyTo(_unlockPremiumPrice);
    data.clickFn.applyTo(_clickFn);
    // A function that isn't given leaves the button's previous one in place.
    for (std::size_t id = 0; id < COUNT; ++id) {
        if (KINDS[id].fn)
            (data.*KINDS[id].fn).applyTo(_buttons[id]->click);
    }
    data.unlockFn.applyTo(_unlockFn);
    // Without an unlock function the result is null, which makes update() hide both unlock
    // buttons. This has to follow the assignment of _unlockFn, as the check is made here and not
    // at the tap.
    const auto unlock
        = [this](bool premium) { return _unlockFn ? Action([this, premium] { return _unlockFn(premium); }) : nullptr; };
    _buttons[UNLOCK]->click = unlock(false);
    _buttons[UNLOCK_PREMIUM]->click = unlock(true);
    update();
}

void VBuildingActions::cleanup()
{
    Container::cleanup();
    _countdowns.end();
}

void VBuildingActions::update()
{
    // The watch methods below start new timers and tweens, which would pile up with each update if
    // the old ones went on.
    _countdowns.end();
    if (!_building)
        return;
    // Visibility is settled first, because watchPrice() and watchHeals() start no countdown for a
    // hidden button.
    for (std::size_t id = 0; id < COUNT; ++id)
        _buttons[id]->setVisible(_buttons[id]->click && isPossible(Id(id)));
    showPrices();
    showOpen();
    watchStock();
    watchPrice();
    watchHeals();
    updateLayout();
}

bool VBuildingActions::isPossible(Id id) const
{
    const Building& building = *_building;
    const bool locked = building.isLocked(), empty = building.isEmpty(), inWork = building.isUnderConstruction();
    switch (id) {
    case DETAILS:
        return !empty;
    case MOVE:
        return !locked && building.position != 0;
    case CANCEL:
    case ACCELERATE:
        return inWork;
    case DELETE:
        return !empty && !inWork && !building.isStadium();
    case UNLOCK:
        return locked;
    case UNLOCK_PREMIUM:
        // Without a premium price the slot can be unlocked with money alone.
        return locked && isSet(_unlockPremiumPrice);
    case BUILD:
        return empty && !locked;
    case UPGRADE:
        return building.isUpgradable() && !inWork;
    case PICKUP:
        return isSet(building.production()) && !inWork;
    case OPEN:
        return building.level != 0;
    case HEALS:
        return building.level != 0 && building.typeName() == "guild" && _team && _team->guild;
    // Not a button; listed so that the switch covers the whole enum.
    case COUNT:
        break;
    }
    return false;
}

// Shows prices, in red if the club can't pay them.
void VBuildingActions::showPrices()
{
    const auto show = [this](Id id, double price, bool inMoney) {
        _buttons[id]->setTextTag(G::lang().number(price));
        // The tag must exist, so this works just for kinds with a tag in KINDS. A price of NaN
        // compares as false and is never shown in red, and neither is a premium price.
        warn(*_buttons[id]->tag()->label(), inMoney && _team && _team->money() < price);
    };
    show(UNLOCK, _unlockPrice, true);
    show(UNLOCK_PREMIUM, _unlockPremiumPrice, false);
    show(UPGRADE, _building->upgradeCost(), true);
}

void VBuildingActions::watchStock()
{
    // A pickup needs at least one whole unit in stock and room for more money. The red label tells
    // a full account from an empty stock.
    const bool full = _team && _team->money() >= _team->moneyMax(), hasStock = _building->stock() >= 1;
    _buttons[PICKUP]->setEnabled(hasStock && _team && !full);
    warn(*_buttons[PICKUP]->label(), full);
    // minPickupTime() is a point in time, so the present is subtracted: 5000 at 3000 gives a wait
    // of two seconds. If the result isn't finite, no timer starts.
    if (const Millis wait(_building->minPickupTime() - TimeUtils::now()); !hasStock && std::isfinite(wait.count()))
        delayedCall(_countdowns, wait, [this] { _buttons[PICKUP]->setEnabled(true); });
}

// Updates the price, which falls as the end of the construction comes near.
void VBuildingActions::watchPrice()
{
    const auto show = [this] {
        const int price = _building->acceleratePrice();
        _buttons[ACCELERATE]->setTextTag(price ? G::lang().number(price) : G::lang().t("lib.payments.free"));
        return price != 0;
    };
    // show() comes first in the condition so that the tag is filled even for a hidden button. A
    // price of 0 reads as free and needs no further updates.
    if (show() && _buttons[ACCELERATE]->visible())
        tween(_countdowns, Millis(_building->buildingRemainingTime())).onUpdate([show] { show(); });
}

void VBuildingActions::watchHeals()
{
    Button& heals = *_buttons[HEALS];
    const auto enable = [&heals](bool enabled) {
        heals.setEnabled(enabled);
        heals.tag()->setVisible(!enabled);
    };
    // A negative time means that heals can be requested now. NaN, as without a team, is neither
    // ready nor finite, so the button stays disabled and no countdown starts. A finite wait is
    // shown in the tag until it ends, which then gives way to the enabled button.
    const Millis wait(_team ? _team->guildHealRemainingTime() : NAN);
    const bool isReady = wait < 0ms;
    enable(isReady);
    if (!heals.visible() || isReady || !std::isfinite(wait.count()))
        return;
    tween(_countdowns, wait)
        .onUpdate([this, &heals] { heals.setTextTag(Building::timeString(_team->guildHealRemainingTime())); })
        .onComplete([enable] { enable(true); });
}

void VBuildingActions::showOpen()
{
    const auto& [open, icon, label] = BuildingKind::of(_building->typeName()).screen;
    if (!open)
        return;
    _buttons[OPEN]->setTextLabel(label.empty() ? _building->type->name() : G::lang().t(label));
    _buttons[OPEN]->setIconTexture(G::theme().texture(icon));
    // The new icon may differ in size, so its centre has to be determined again.
    placeIcon(*_buttons[OPEN]);
}

void VBuildingActions::setW(double w)
{
    Container::setW(w);
    updateLayout();
}

// Arranges the buttons horizontally; slide() sets their height.
void VBuildingActions::updateLayout()
{
    // The layout also aligns vertically, which would undo the slide or disturb one in progress.
    // The heights are therefore saved and put back.
    std::array<double, COUNT> heights;
    std::ranges::transform(_buttons, heights.begin(), [](const Button* button) { return button->y(); });
    _layout->update();
    for (std::size_t id = 0; id < COUNT; ++id)
        _buttons[id]->setY(heights[id]);
}

Promise<> VBuildingActions::show()
{
    for (Button* button : _buttons)
        button->setY(2 * G::theme().gap);
    slide(-h(), SLIDE_IN);
    setVisible(true);
    // Drops the listeners of an earlier show(), which would otherwise cause several updates per
    // signal.
    _watched.end();
    const auto refresh = [this] { update(); };
    if (_building)
        _building->signalUpdated.listen(_watched, refresh);
    if (_team)
        _team->signalMoneyChanged.listen(_watched, refresh);
    // Concerns the "heals" button, whose state depends on the team's guild.
    if (_team && _building && _building->typeName() == "guild")
        _team->signalUpdated.listen(_watched, refresh);
    return delayTween(_sliding);
}

Promise<> VBuildingActions::hide()
{
    slide(2 * G::theme().gap, SLIDE_OUT);
    // This call sits in the timeline that slide() clears, so a show() during the slide also
    // cancels the hiding.
    _sliding->call([this] { setVisible(false); });
    _watched.end();
    return delayTween(_sliding);
}

// Slides the buttons one after the other.
void VBuildingActions::slide(double y, Millis time)
{
    _sliding->clear();
    Millis start = 0ms;
    // Hidden buttons move too, so that they are at the right height if update() reveals them
    // later, but they cause no delay. With the second of three hidden, the first starts at 0 ms
    // and the other two at 50 ms.
    for (Button* button : _buttons) {
        _sliding->insert(start, tween(*button, time).to(Y, y));
        if (button->visible())
            start += STEP;
    }
}

Button* VBuildingActions::getButton(std::string_view name) const
{
    for (const Id id : { UNLOCK, BUILD, UPGRADE, ACCELERATE, OPEN }) {
        if (name == KINDS[id].name)
            return _buttons[id];
    }
    return nullptr;
}

}
