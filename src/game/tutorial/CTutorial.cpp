/*
 * Leads the manager through building, finishing, upgrading and opening buildings on the map.
 * Building updates reach buildings(), which after a short delay runs showNextStep(); that compares
 * levels, money, builders and completed steps with the conditions of the lessons and starts those
 * that fit. A lesson is a coroutine: showVBuilding() moves the map to the building, then
 * showBuildingAction() points at the action button, and a dialog may follow. handleBuilding()
 * records progress from the state of the buildings. _nextStep holds the one pending check.
 */
#include "game/tutorial/CTutorial.h"

#include "core/Err.h"
#include "core/Log.h"
#include "core/Promises.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/view/VMiniGameDisplayRoot.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuilding.h"
#include "game/building/VBuildingDialog.h"
#include "game/building/VBuildingListDialog.h"
#include "game/building/VBuildings.h"
#include "game/building/VBuildingsUI.h"
#include "game/shell/VMain.h"
#include "game/team/CTeam.h"
#include "game/tutorial/VAdvice.h"
#include "game/tutorial/VTutorial.h"
#include "ui/Button.h"

#include <algorithm>

namespace game {

constexpr Millis STEP_DELAY = 100ms;
constexpr double NEAR = 50;
constexpr Millis SHORT_WAY = 200ms, LONG_WAY = 800ms;
constexpr Millis GREETING = 3s;
constexpr Millis SKIP_AFTER = 15s, WAIT_FOR_FREE = 30s;
// From this level of the stadium on, the map isn't simplified during steps.
constexpr int GROWN_UP = 4;
constexpr int ADVICES = 2;
constexpr auto NO_TEXT = " ";
// The step that keeps the manager in a building's dialog. It is only reset, and so shown, when another step opens the
// dialog.
constexpr auto DIALOG = "buildingDialog";

CTutorial::CTutorial(CMain& root)
    : MiniGameTutorial(root)
    , _cmain(root)
{
    skipDelay = SKIP_AFTER;
}

// Goes through the main view, so main must exist. isMapInFront() and showNextStep() test it before
// they call this.
VBuildings& CTutorial::map() const { return _cmain.cui->main->map; }

bool CTutorial::isMapInFront() const
{
    return _cmain.cui->main && map().home() && !_cmain.cui->main->views.visible()
        && game.display->root()->layerDialogs.views.empty();
}

void CTutorial::init()
{
    log<CTutorial>().info("init");
    _cmain.cbuilding->signalBuildingsUpdated.listen(life(), [this] { buildings(); });
}

Promise<> CTutorial::welcome()
{
    if (!_cmain.cui->main)
        co_return;
    // The first step needs the map.
    co_await _cmain.cui->showBuildingMap();
    const auto begin = [this] {
        closeViews();
        buildStadium();
    };
    co_await trigger("welcome", { .trigger = TutorialTrigger::BUTTON, .onShow = begin });
    buildStadium();
}

// Below stadium level 4 the map gets its tuto mode, except for the advice hint: at level 3 it is
// set, at level 4 not. hide() takes it back when the step ends normally.
Promise<> CTutorial::show(const std::string& id, TutorialOptions options)
{
    if (!map().ui().tuto() && id != "advice" && _cmain.cbuilding->stadiumLevel() < GROWN_UP)
        map().ui().setup({ .tuto = true });
    const auto ended = MiniGameTutorial::show(id, std::move(options));
    ended.then(step(), [this] { hide(); });
    // After a skipped lesson, the manager may close the dialogs that he opens himself.
    ended.otherwise(life(), [this] { learn(DIALOG); });
    return ended;
}

// Undoes what steps do to the map: the freeze from their onShow handlers and the tuto mode from
// show(). A step that freezes the map relies on this call for its release.
void CTutorial::hide()
{
    map().unfreeze();
    if (map().ui().tuto())
        map().ui().setup({ .tuto = false });
    MiniGameTutorial::hide();
}

void CTutorial::next()
{
    if (const auto& overlay = game.ui->tutorial())
        overlay->onNext();
}

// A new call replaces the pending one and starts the delay afresh: calls at 0 and 60 ms lead to a
// single check at 160 ms.
void CTutorial::buildings()
{
    _nextStep = delayedCall(life(), STEP_DELAY, [this] { showNextStep(); });
}

void CTutorial::showNextStep()
{
    if (!_cmain.cui->main)
        return;
    auto& buildings = *_cmain.cbuilding;
    const bool full = isComplete("accelerateStadium") || buildings.stadiumLevel() > 0;
    if (map().ui().full() != full)
        map().ui().setup({ .full = full });
    // The next step waits until the last dialog is closed. Closing a page calls this function anyway.
    if (!isMapInFront()) {
        auto& dialogs = game.display->root()->layerDialogs;
        // Shares _nextStep with the delayed call, so a later buildings() replaces this wait. Going
        // through buildings() again means that a dialog which opens within STEP_DELAY is still
        // noticed.
        _nextStep = dialogs.signalLastViewRemoved.listenOnce(life(), [this] { this->buildings(); });
        return;
    }

    // The manager may have broken off the first step, such as by Escape. The map takes no touches between two parts.
    if (_hasGreeted && !isDisplayed() && map().touchable())
        startUnlessSkipped("buildStadium", &CTutorial::buildStadium);
    const auto canAdd = [&](const char* type) { return canBuildFor(buildings.buildingTypes.at(type)->cost(1)); };
    // The calls below don't exclude each other. A lesson returns quietly if its building is
    // missing or in another state, so the conditions here are mainly about money, free builders
    // and earlier steps.
    startUnlessSkipped("accelerateStadium", &CTutorial::accelerateStadium);
    if (full && canAdd("strategy"))
        startUnlessSkipped("buildStrategy", &CTutorial::buildStrategy);
    startUnlessSkipped("accelerateStrategy", &CTutorial::accelerateStrategy);
    if (isComplete("accelerateStrategy") && canAdd("training"))
        startUnlessSkipped("buildTraining", &CTutorial::buildTraining);
    startUnlessSkipped("accelerateTraining", &CTutorial::accelerateTraining);

    // The list includes empty plots, so the numbers are equal until the club has bought an extra
    // plot.
    const bool isFirstGround = double(buildings.buildings.size()) == C::FREE_BUILDING_POSITIONS();
    const bool canBuild = !buildings.getAvailableBuildingTypes(1).empty();
    const auto stadiums = buildings.getBuildingsPerType("stadium");
    // canBuild separates this case from unlockSlot below: with nothing to build, the stadium is
    // upgraded; with something to build but no empty plot, a plot is bought. Both can't apply in
    // one pass.
    if (isFirstGround && !canBuild && !stadiums.empty() && canBuildFor(stadiums.front()->upgradeCost()))
        startUnlessSkipped("upgradeStadium", &CTutorial::upgradeStadium);
    startUnlessSkipped("accelerateStadium2", &CTutorial::accelerateStadium2);
    if (isFirstGround && canBuild && !buildings.getFirstEmptySlot() && canBuildFor(buildings.positionPriceMoney))
        startUnlessSkipped("unlockSlot", &CTutorial::unlockSlot);
    if (isComplete("auctions"))
        startUnlessSkipped("openAuctions", &CTutorial::openAuctions);
}

// With 2 builders, 1 of them busy, and money equal to the price, the answer is yes. With both
// busy, or without a team, it is no.
bool CTutorial::canBuildFor(double price) const
{
    const auto& team = _cmain.team;
    return team && team->builders() > team->busyBuilders() && team->money() >= price;
}

void CTutorial::closeViews()
{
    if (map().moves())
        map().endMove();
    _cmain.cui->closeViews(false);
    _cmain.cui->hideAllDialogs();
}

// Shows up to two parts under one id. First the map travels, and next() ends the part; then, with
// `select`, the manager has to touch the building. If the step is already complete, the failure
// also stops the calling lesson at its co_await.
Promise<> CTutorial::showVBuilding(std::string id, Ref<VBuilding> view, bool select)
{
    if (isComplete(id))
        throw Failure(Err::CANCELLED);
    _lesson.end();
    co_await _lesson;
    // The id is tested first, so that other steps don't use up the greeting. The first time, the
    // welcome text stays 3 s longer; after that, the part ends without this wait.
    const bool greets = id == "buildStadium" && !std::exchange(_hasGreeted, true);
    const auto goThere = [this, view, greets] {
        closeViews();
        _cmain.cui->hideBuildingActions();
        const double x = view->x(), y = view->y() - half(view->height());
        // A distance of 50 still counts as near and takes 200 ms; 51 takes 800 ms.
        const auto time = map().distanceFrom(x, y) > NEAR ? LONG_WAY : SHORT_WAY;
        map().centerAt(x, y, 0, time).wait(greets ? GREETING : 0ms).then(step(), [this] { next(); });
    };
    const auto text = game.lang.st(NO_TEXT, "tutorial." + (greets ? "welcome" : id));
    // The id must stay open, because more parts follow under it and the test at the top would
    // cancel a repeated step. The steps listed in handleBuilding() are completed there.
    co_await trigger(id, { .text = text, .onShow = goThere, .complete = false });
    if (!select)
        co_return;
    const auto withTooltip = [view] {
        std::vector<TutorialTarget> parts { view };
        if (auto* const tooltip = view->tooltip())
            parts.emplace_back(*tooltip);
        return parts;
    };
    const auto holdMap = [this] {
        // The second tap of a double click may have opened a dialog, which would cover the building.
        closeViews();
        map().freeze();
    };
    co_await trigger(id, { .target = withTooltip, .trigger = *view, .onShow = holdMap, .complete = false });
}

// Sets target, onShow and complete itself, but keeps the caller's text, skipDelay and onStart,
// which accelerateBuilding() uses.
Promise<> CTutorial::showBuildingAction(
    std::string id, Ref<Building> building, std::string action, TutorialOptions options)
{
    co_await _lesson;
    {
        // The map ignores touches until the next target is shown, so that an impatient manager doesn't leave the step.
        Scope hold;
        map().setTouchable(false);
        // Bound to the scope, so that touches come back even if one of the awaited calls fails.
        // showNextStep() also reads touchable(), so as not to restart the first step meanwhile.
        hold.atEnd([held = Ref(&map())] { held->setTouchable(true); });
        co_await delay(0ms);
        co_await _cmain.cui->showBuildingActions(building);
    }
    // If the manager has gone elsewhere, the next step waits for him.
    if (!isMapInFront() || _cmain.cui->selectedBuilding != building) {
        buildings();
        throw Failure(Err::CANCELLED);
    }
    // The button is looked up only now, after the actions of this building have been shown. If it
    // is missing or hidden, the step is cancelled without scheduling a new check, unlike above.
    Button* const button = map().ui().actions().getButton(action);
    if (!button || !button->visible())
        throw Failure(Err::CANCELLED);
    options.target = *button;
    options.onShow = [this] { map().freeze(); };
    options.complete = false;
    co_await trigger(id, options);
}

// Does nothing without an empty plot, or if the filter has removed the type. While strategy is on
// offer and the club has none, for example, buildTraining() ends here, because the filter keeps
// strategy alone.
Promise<> CTutorial::build(std::string id, std::string typeName)
{
    co_await _lesson;
    auto& buildings = *_cmain.cbuilding;
    const auto slot = buildings.getFirstEmptySlot();
    const Ref<VBuilding> view = slot ? map().getVBuilding(slot) : nullptr;
    if (!view)
        co_return;
    const auto types = filterAvailableBuildingTypes(buildings.getAvailableBuildingTypes(slot->position));
    const auto type = std::ranges::find(types, typeName, [](const auto& each) { return each->type; });
    if (type == types.end())
        co_return;
    co_await showVBuilding(id, view);
    co_await showBuildingAction(id, slot, "build", {});
    // Must come before the list opens, so that the step is open again when buildingDialog() is
    // called.
    uncomplete(DIALOG);
    this->buildings(); // so that the step begins anew if the manager closes the dialog
    const auto list = co_await _cmain.cui->showBuildingAdd(slot);
    // The manager may have chosen a building before the list stopped moving.
    const auto& dialogs = game.display->root()->layerDialogs;
    if (auto* const tile = list && dialogs.current == list ? list->getItem(**type) : nullptr)
        co_await trigger(id, { .target = *tile, .complete = false });
}

// With levels 3, 1 and 1 the second building is taken, as min_element returns the first of equals.
void CTutorial::upgrade(const std::string& id, const std::string& typeName)
{
    const auto buildings = _cmain.cbuilding->getBuildingsPerType(typeName);
    const auto lowest = std::ranges::min_element(buildings, {}, [](const auto& each) { return each->level; });
    if (lowest != buildings.end())
        upgradeBuilding(id, *lowest);
}

Promise<> CTutorial::upgradeBuilding(std::string id, Ref<Building> building)
{
    co_await _lesson;
    const Ref<VBuilding> view = map().getVBuilding(building);
    // upgrade() chooses by level alone, so the state is tested here. If the lowest building can't
    // be upgraded now, no other is tried.
    if (!view || !building->isUpgradable() || building->isUnderConstruction())
        co_return;
    co_await showVBuilding(id, view);
    co_await showBuildingAction(id, building, "upgrade", {});
    uncomplete(DIALOG);
    this->buildings(); // as in build()
    _cmain.cui->showBuildingUpgrade(building);
}

// A building keeps its old level until the construction ends: a new one has 0, and a stadium on
// its way from 1 to 2 still has 1, hence the 1 in accelerateStadium2(). With two buildings of the
// type, nothing starts.
void CTutorial::accelerateNew(const std::string& id, const std::string& typeName, int level)
{
    const auto buildings = _cmain.cbuilding->getBuildingsPerType(typeName);
    if (buildings.size() == 1 && buildings.front()->level == level)
        accelerateBuilding(id, buildings.front());
}

void CTutorial::accelerateCurrentBuilding()
{
    const auto buildings = _cmain.cbuilding->getWIPBuildings();
    const auto cheapest
        = std::ranges::min_element(buildings, {}, [](const auto& each) { return each->acceleratePrice(); });
    if (cheapest != buildings.end())
        accelerateBuilding("accelerateBuilding", *cheapest);
}

Promise<> CTutorial::accelerateBuilding(std::string id, Ref<Building> building)
{
    co_await _lesson;
    const Ref<VBuilding> view = map().getVBuilding(building);
    if (!view || !building->isUnderConstruction())
        co_return;
    co_await showVBuilding(id, view, false);
    TutorialOptions options;
    // The construction may end by itself while the step points at the button. Then nothing is left
    // to accelerate, and the step is hidden.
    options.onStart = [this, building] {
        building->signalUpdated.listen(step(), [this, building] {
            if (!building->isUnderConstruction())
                hide();
        });
    };
    options.text = game.lang.or_("tutorial." + id, "tutorial.accelerateBuilding");
    // With a price the delay is 0 ms, so the manager isn't held at a button that costs him
    // something. If finishing is free, it is 30 s.
    options.skipDelay = building->acceleratePrice() ? 0ms : WAIT_FOR_FREE;
    co_await showBuildingAction(id, building, "accelerate", options);
}

// Level 0 means that the building's first construction isn't finished, and without an openFn it
// has no screen. In both cases nothing is shown.
Promise<> CTutorial::openBuilding(std::string id, std::string typeName)
{
    co_await _lesson;
    const auto buildings = _cmain.cbuilding->getBuildingsPerType(typeName);
    const Ref<VBuilding> view = buildings.empty() ? nullptr : map().getVBuilding(buildings.front());
    if (!view || buildings.front()->level == 0 || !_cmain.cui->openFn(*buildings.front()))
        co_return;
    co_await showVBuilding(id, view);
    co_await showBuildingAction(id, buildings.front(), "open", {});
}

Promise<> CTutorial::unlockSlot()
{
    co_await _lesson;
    auto& buildings = *_cmain.cbuilding;
    int position = 0;
    // With plots 0, 1 and 3 taken, this stops at 2.
    while (buildings.getBuildingAt(position)) // plots can be bought in any order
        ++position;
    const Ref<VBuilding> view = map().getVBuildingAt(position);
    // The last test keeps the manager from being led to pay for a plot on which he could build
    // nothing.
    if (!view || !view->building()->isLocked()
        || filterAvailableBuildingTypes(buildings.getAvailableBuildingTypes(position)).empty())
        co_return;
    co_await showVBuilding("unlockSlot", view);
    co_await showBuildingAction("unlockSlot", view->building(), "unlock", {});
}

// Derives progress from levels, so steps that the manager did without being led count too. A
// stadium at level 3 completes the rows up to openAuctions, but not openStrategy, which needs 4.
// Rows with level 0 are met while the first construction still runs.
void CTutorial::handleBuilding(const Building& building)
{
    struct Done {
        const char* type;
        int level;
        const char* step;
    };
    static constexpr Done DONE[] {
        { "stadium", 0, "welcome" },
        { "stadium", 0, "buildStadium" },
        { "stadium", 1, "accelerateStadium" },
        { "stadium", 3, "openAuctions" },
        { "stadium", 4, "openStrategy" },
        { "stadium", 4, "openTraining" },
        { "stadium", 4, "advice" },
        { "stadium", 5, "strategy" },
        { "stadium", 5, "training" },
        { "stadium", 5, "playFirstMatch" },
        { "stadium", 5, "closeView" },
        { "stadium", 5, "closeView2" },
        { "stadium", 8, "finance" },
        { "strategy", 0, "buildStrategy" },
        { "strategy", 1, "accelerateStrategy" },
        { "training", 0, "buildTraining" },
        { "training", 1, "accelerateTraining" },
        { "snack", 1, "accelerateSnack" },
        { "shop", 1, "accelerateShop" },
        { "auctions", 0, "auctions" },
    };
    if (!game.member->me)
        return;
    // An empty first plot means that the club starts over.
    if (building.position == 0 && building.isEmpty())
        progress() = Value::record();
    // Has to follow the reset, which would otherwise wipe the steps completed here.
    for (const auto& done : DONE)
        if (building.typeName() == done.type && building.level >= done.level && !isComplete(done.step))
            complete(done.step);
    if (!isComplete(DIALOG))
        complete(DIALOG);
}

// The first rule that applies wins: strategy, training, then bank. A type is forced only if it is
// among the given types, so the result is empty only if the input was.
CTutorial::BuildingTypes CTutorial::filterAvailableBuildingTypes(BuildingTypes types) const
{
    const auto& buildings = *_cmain.cbuilding;
    const auto lacks = [&](const std::string& typeName) {
        return buildings.getBuildingsPerType(typeName).empty()
            && std::ranges::any_of(types, [&](const auto& type) { return type->type == typeName; });
    };
    const auto only = [&](const std::string& typeName) {
        std::erase_if(types, [&](const auto& type) { return type->type != typeName; });
        return types;
    };
    if (lacks("strategy"))
        return only("strategy");
    if (lacks("training"))
        return only("training");
    // On the last free plot the club must build a bank if the next plot costs more than it can hold.
    const auto free = std::ranges::count_if(buildings.buildings, [](const auto& each) { return each->isEmpty(); });
    if (free == 1 && buildings.positionPriceMoney > C::MONEY_CAPACITY_BASE() && lacks("bank"))
        return only("bank");
    return types;
}

// Without a free builder or the money, the step is completed instead, so that the manager isn't
// locked in a dialog where he can't build. The dialog needs at least one button, as the first
// becomes the target.
void CTutorial::buildingDialog(const Ref<VBuildingDialog>& dialog, double price)
{
    if (game.display->root()->layerDialogs.current != dialog)
        return;
    if (!canBuildFor(price))
        return learn(DIALOG);
    // Covers both directions: when the dialog hides, the step ends, and when the step ends, the
    // dialog can be closed again.
    const auto hold = [this, dialog] {
        setDialogModal(*dialog, true);
        dialog->signalHide.listen(step(), [this] { hide(); });
        step().atEnd([this, dialog] { setDialogModal(*dialog, false); });
    };
    trigger(DIALOG,
        { .text = NO_TEXT,
            .target = *dialog->buttons->children().front(),
            .onShow = hold,
            .overlay = false,
            .complete = false });
}

void CTutorial::setDialogModal(VBuildingDialog& dialog, bool modal)
{
    dialog.isModal = modal;
    dialog.close->setVisible(!modal);
    dialog.settings.isCloseableOutside = !modal;
    // When the game ends, the layer may be gone already.
    auto* const root = game.display->root();
    // The overlay belongs to the layer, so it is changed only while this dialog is the current
    // one. Otherwise a step that ends late would alter the background of another dialog.
    if (root && root->layerDialogs.current.get() == &dialog)
        root->layerDialogs.showOverlay(modal);
}

void CTutorial::advice(bool overlay)
{
    if (!isMapInFront() || !map().ui().advice().visible())
        return;
    // Skips the hint while the manager is about to finish a building.
    if (const auto& selected = _cmain.cui->selectedBuilding; selected && selected->isUnderConstruction())
        return;
    TutorialOptions options;
    options.text = overlay ? "" : NO_TEXT;
    options.target = map().ui().advice();
    // Counted at the start of the step, so calls that return early don't count. The second hint
    // reaches ADVICES and completes the step.
    options.onStart = [this] {
        if (++_advicesShown >= ADVICES)
            complete("advice");
    };
    options.overlay = overlay;
    options.complete = false;
    trigger("advice", options);
}

}
