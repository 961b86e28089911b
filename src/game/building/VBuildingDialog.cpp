/*
 * Fills a dialog for one building. init() creates the views once. setup() takes over the data and
 * calls update(), which passes on to showBuilding() and showPrice(). Both work from the stored
 * members, so they can run again at each change of the team's money. layOut() reads the sizes and
 * visibility that these methods set, and cleanup() drops the building, the action and the
 * listener.
 */
#include "game/building/VBuildingDialog.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/BuildingKind.h"
#include "game/building/VBuildingPreview.h"
#include "game/building/VBuildingTypeCarousel.h"
#include "game/team/Team.h"
#include "game/view/createLeft.h"
#include "game/view/warn.h"

#include <algorithm>

namespace game {

constexpr double PRICE_WIDTH = 350;
constexpr double LEVEL_WIDTH = 150, LEVEL_SPACING = 15, LEVEL_PADDING = 7; // titles above the columns of figures
constexpr Point STADIUM_PICTURE { 229, 179 }, BUILDING_PICTURE { 154, 154 };

// Makes a row for each figure listed for the building's type. A figure holds pointers to member
// functions of Building, which are called on this building for the present and the next value.
static std::vector<Ref<BuildingCarac>> getCaracs(const Building& building)
{
    std::vector<Ref<BuildingCarac>> caracs;
    for (const auto& figure : BuildingKind::of(building.typeName()).figures) {
        const auto carac = make<BuildingCarac>();
        carac->name = figure.name;
        carac->current = figure.rounded((building.*figure.current)());
        carac->next = figure.rounded((building.*figure.next)());
        carac->prefix = figure.prefix;
        // The percent sign gets its form from the language, and other units go through per().
        // Without a unit the suffix stays empty.
        if (!figure.unit.empty())
            carac->suffix
                = figure.unit == "%" ? LangUtils::percentSign(G::lang()) : LangUtils::per(G::lang(), figure.unit);
        carac->icon = figure.name == "warReward" ? C::WAR_REWARD_TYPE().text() : figure.icon;
        caracs.push_back(carac);
    }
    return caracs;
}

void VBuildingDialog::init()
{
    VDialog::init();
    auto& theme = G::theme();
    // _name takes the place of the dialog's own title.
    title->setVisible(false);
    _preview = add<VBuildingPreview>();
    _name = put(createLeft(theme.textSettingsWhite));
    for (auto& level : _levels) {
        level = put(theme.createText(theme.textSettingsWhiteSmall.aligned(HorizontalAlign::Right)));
        level->setWidth(LEVEL_WIDTH);
    }
    _caracs = put(theme.createListOf<VBuildingCaracItem>());
    _description = put(theme.createTextWhite());
    _description->setAutoSizeV(true);
    _carousel = add<VBuildingTypeCarousel>();

    _price = add<Container>();
    auto& inset = _price->add<Image>(theme.insetTexture);
    inset.setWidth(PRICE_WIDTH);
    _cost = _price->put(theme.createIconLabelWhite(theme.texture("icon_money")));
    _duration = _price->put(theme.createIconLabelWhite(theme.texture("icon_time")));
    // Centres both labels vertically: in a box 60 high, a label 40 high gets y = 10. Their x
    // depends on the texts, so showPrice() sets it.
    for (const auto& label : { _cost, _duration })
        label->setY(half(inset.height() - label->h()));
    _price->resize(PRICE_WIDTH, inset.height());

    _build = addButton(theme.createButtonMain(G::lang().t("building.action.build")), Theme::buttonLargeW);
}

void VBuildingDialog::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.building.applyTo(_shown);
    data.unlockedBuildings.applyTo(_unlocked);
    data.buildFn.applyTo(_buildFn);
    // The money matters just for the comparison with a building's price, so without a team or a
    // building there is nothing to listen to.
    _onMoney = _team && _shown ? _team->signalMoneyChanged.listen(life(), [this] { update(); }) : Handle();
    update();
}

void VBuildingDialog::update()
{
    // Without a building, for instance after cleanup(), the views keep their content, while the
    // button and the price still follow _buildFn.
    if (_shown)
        showBuilding();
    _build->click = _buildFn;
    _build->setVisible(bool(_buildFn));
    _price->setVisible(bool(_buildFn));
}

void VBuildingDialog::showBuilding()
{
    const Building& building = *_shown;
    _preview->setBuilding(_shown);
    // layOut() gives the figures as much height as the preview has, so this size also decides how
    // many rows find room.
    const Point size = building.isStadium() ? STADIUM_PICTURE : BUILDING_PICTURE;
    _preview->resize(size.x, size.y);
    // Level 0 stands for a building that isn't built yet, which shows the name of its type.
    _name->setText(!building.type ? "?" : building.level > 0 ? building.title() : building.type->name());

    const auto caracs = getCaracs(building);
    _caracs->show(caracs);
    for (const int ahead : { 0, 1 })
        _levels[std::size_t(ahead)]->setText(
            G::lang().t("lib.general.level") + " " + std::to_string(building.level + ahead));
    // At level 0 there is no present state to head a column, and without figures the titles would
    // stand above nothing.
    _levels[0]->setVisible(building.level > 0 && !caracs.empty());
    _levels[1]->setVisible(building.isUpgradable() && !caracs.empty());
    _description->setText(building.description());

    std::vector<Ref<BuildingTile>> unlocked;
    for (const auto& type : _unlocked) {
        const auto tile = make<BuildingTile>();
        tile->buildingType = type;
        // The tiles describe the state after the upgrade: a stadium of level 4 passes 5.
        tile->stadiumLevel = building.level + 1;
        unlocked.push_back(tile);
    }
    _carousel->show(unlocked);
    showPrice();
}

void VBuildingDialog::showPrice()
{
    const Building& building = *_shown;
    const auto cost = G::lang().number(building.upgradeCost());
    // Whoever holds the button meant the former price.
    if (_cost->text() != cost)
        _build->endTaps();
    // The label also serves as the memory of the last price, so it may change only after the
    // comparison above.
    _cost->setText(cost);
    // Money equal to the cost is enough. Too little money marks the price but doesn't disable the
    // button.
    warn(*_cost->label(), _team && _team->money() < building.upgradeCost());
    _duration->setText(Building::timeString(building.upgradeDuration()));
    // The cost and the duration stand side by side in the middle of the box.
    const double between = 2 * G::theme().gap;
    // In a box 350 wide with a gap of 10, a cost 80 wide and a duration 60 wide leave 350 - 80 -
    // 20 - 60 = 190. The cost then starts at 95 and the duration at 195.
    _cost->setX(half(_price->w() - _cost->w() - between - _duration->w()));
    _duration->setX(_cost->x() + _cost->w() + between);

    const bool isNew = building.level == 0;
    _build->setTextLabel(G::lang().t(isNew ? "building.action.build" : "building.action.upgrade"));
    _build->setEnabled(!isNew || !building.type || building.type->number < int(building.type->max.size()));
}

void VBuildingDialog::cleanup()
{
    VDialog::cleanup();
    _shown = nullptr;
    _buildFn = nullptr;
    _unlocked.clear();
    // Otherwise a change of money would still run update() on the closed dialog.
    _onMoney.end();
}

void VBuildingDialog::layOut(Room inner)
{
    const double gap = G::theme().gap;
    if (_price->visible())
        ui::place(*_price, inner.takeBottom(_price->h(), gap), HorizontalAlign::Center);
    // There is one gap fewer than tiles. Without tiles the result would be negative and becomes 0;
    // a row wider than the dialog gets the dialog's width.
    const double tiles = std::clamp(
        _carousel->count() * (VBuildingType::WIDTH + VBuildingType::GAP) - VBuildingType::GAP, 0.0, inner.width);
    // This works on a copy, so the carousel takes nothing from `inner`, and the parts below are
    // placed as if it weren't there.
    Room unlocked = Room(inner).takeBottom(VBuildingType::HEIGHT);
    unlocked.takeLeft(half(unlocked.width - tiles));
    fill(*_carousel, unlocked.takeLeft(tiles));

    Room figures = inner.takeTop(_preview->h(), 2 * gap);
    ui::place(*_preview, figures.takeLeft(_preview->w(), gap));
    spread(*_name, figures.takeTop(_name->height(), gap));
    Room levels = figures.takeTop(_levels[0]->height(), gap);
    levels.takeRight(LEVEL_PADDING);
    // Room is taken from the right, so the title of the next level comes first.
    ui::place(*_levels[1], levels.takeRight(LEVEL_WIDTH, LEVEL_SPACING));
    ui::place(*_levels[0], levels.takeRight(LEVEL_WIDTH));
    fill(*_caracs, figures);
    // The text adapts its height to its width, so the width must be set before the height is read.
    _description->setWidth(inner.width - 2 * gap);
    // In little room, the description stands halfway between the preview and the price.
    const double room = inner.height + 3 * gap - _description->height();
    // The room runs from the preview, 2 gaps above `inner`, to the price, 1 gap below. With a gap
    // of 10, a height of 100 and a text 110 high, it is 20, and the text moves up by 10.
    inner.y -= std::max(0.0, 2 * gap - room / 2);
    ui::place(*_description, inner.takeTop(_description->height()), HorizontalAlign::Center);
}

}
