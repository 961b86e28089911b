#pragma once

#include "core/Await.h"
#include "framework/MiniGameTutorial.h"
#include "framework/TutorialOptions.h"
#include "game/Forward.h"

namespace game {

class VMatchMenu;
class VStrategy;
class VStrategyAdvanced;

// The steps of the tutorial: leads a new club through its first buildings, and demonstrates what the advisor proposes.
class CTutorial : public MiniGameTutorial {
public:
    using BuildingTypes = std::vector<Ref<BuildingType>>;

    explicit CTutorial(CMain& root);

    void init();
    Promise<> welcome();

    Promise<> show(const std::string& id, TutorialOptions options) override;
    void hide() override;
    // Ends the present step as if the manager had done it.
    void next();

    // Starts the step that the club needs next, soon. Several calls in a row count as one.
    void buildings();
    // Puts the next step off until buildings() is called again, such as when an order has been answered.
    void awaitBuilding() { _nextStep.end(); }
    // Completes the steps that the state of the building makes needless. If the first plot is empty, the tutorial
    // starts over.
    void handleBuilding(const Building& building);
    // Reduces the types to the one that the club has to build next, if there is one.
    BuildingTypes filterAvailableBuildingTypes(BuildingTypes types) const;
    // Keeps the manager in the dialog until he builds, if a step has opened the dialog and the club can build for that
    // price.
    void buildingDialog(const Ref<VBuildingDialog>& dialog, double price);

    void buildStadium() { build("buildStadium", "stadium"); }
    void buildStrategy() { build("buildStrategy", "strategy"); }
    void buildTraining() { build("buildTraining", "training"); }
    void buildSnack() { build("buildSnack", "snack"); }
    void buildShop() { build("buildShop", "shop"); }
    void buildTicket() { build("buildTicket", "ticket"); }
    void buildAuctions() { build("buildAuctions", "auctions"); }
    void buildFinance() { build("buildFinance", "finance"); }
    void buildBank() { build("buildBank", "bank"); }
    void accelerateStadium() { accelerateNew("accelerateStadium", "stadium"); }
    void accelerateStadium2() { accelerateNew("accelerateStadium2", "stadium", 1); }
    void accelerateStrategy() { accelerateNew("accelerateStrategy", "strategy"); }
    void accelerateTraining() { accelerateNew("accelerateTraining", "training"); }
    void accelerateAuctions() { accelerateNew("accelerateAuctions", "auctions"); }
    void accelerateSnack() { accelerateNew("accelerateSnack", "snack"); }
    void accelerateShop() { accelerateNew("accelerateShop", "shop"); }
    void accelerateCurrentBuilding(); // the construction that is the cheapest to finish
    void upgradeStadium() { upgrade("upgradeStadium", "stadium"); }
    void upgradeSnack() { upgrade("upgradeSnack", "snack"); }
    void upgradeShop() { upgrade("upgradeShop", "shop"); }
    void upgradeBank() { upgrade("upgradeBank", "bank"); }
    void openTraining() { openBuilding("openTraining", "training"); }
    void assignTrainingPoints() { openBuilding("assignTrainingPoints", "training"); }
    void openStrategy() { openBuilding("openStrategy", "strategy"); }
    void openAuctions() { openBuilding("openAuctions", "auctions"); }
    void openFinance() { openBuilding("openFinance", "finance"); }
    Promise<> unlockSlot();
    Promise<> playMatch() { return openMatches("playMatch"); }
    // Leads a club whose first stadium is finished to its first match. If one is running or about to start, goes on
    // with the next building.
    Promise<> playFirstMatch();

    // Steps for pages. Each is called when its page has opened.
    Promise<> training(Ref<VTraining> page);
    void auctions(); // only completes the step that leads to the auctions
    Promise<> finance(Ref<VFinance> page);
    Promise<> strategy(Ref<VStrategy> page);
    void closeMatchView(VView& page); // points at the button that closes the match, for some seconds
    // Shows the new players of a premium pack, who are at the end of the bench.
    Promise<> premiumPack(Ref<VStrategy> page);
    // These shake the help button of the screen until the manager opens the help or leaves the screen.
    void player(VPlayerDialog& dialog);
    void matchMenu(VMatchMenu& page);
    void advancedStrategy(VStrategyAdvanced& page);
    void strategyEditor(VStrategyEditor& page);
    // Completes a step because the manager has done it without being led, such as when he has read a help page.
    void learn(const std::string& id);

    // Points at the advisor's bubble. With `overlay`, the hint has a text and dims the map.
    void advice(bool overlay = true);
    // Returns whether the map of the manager's own club is shown, without a dialog or page above it.
    bool isMapInFront() const;

private:
    VBuildings& map() const;
    // Returns whether a dialog is open, over which a lesson would lie. If so, starts the lesson once the last dialog
    // has closed, unless the manager leaves the page before.
    bool waitsForDialogs(VView& page, Fn<void()> lesson);
    // Points at the button of the match menu, and then at the challenges there.
    Promise<> openMatches(std::string id);
    void closeView(VView& page); // points at the button that closes the page
    // Shows a hint as a bubble, which doesn't block the page.
    void pointAt(const std::string& id, const Ref<Button>& button, VView& page, bool isBeside = false);
    // Shakes the help button of a view until the view closes or the step is completed.
    void helpOn(const std::string& id, const Ref<Button>& button, VView& view);
    void shakeHelp(const std::string& id, const Ref<Button>& button, Millis wait); // the first time after `wait`

    void showNextStep();
    // Returns whether the club has a free builder and enough money.
    bool canBuildFor(double price) const;
    // Starts a step that the manager didn't ask for, unless he has skipped it since the game started.
    template <class Lesson> void startUnlessSkipped(const std::string& id, Lesson lesson)
    {
        if (!wasSkipped(id))
            (this->*lesson)();
    }
    // Closes all pages and dialogs, and ends the move of a building, so that the map is in front and takes taps.
    void closeViews();
    // While modal, the dialog can't be closed.
    void setDialogModal(VBuildingDialog& dialog, bool modal);

    // Moves the map to a building and, if `select`, waits until the manager has touched it.
    Promise<> showVBuilding(std::string id, Ref<VBuilding> view, bool select = true);
    // Shows the actions of the building, and waits until the manager has pressed `action`.
    Promise<> showBuildingAction(std::string id, Ref<Building> building, std::string action, TutorialOptions options);

    Promise<> build(std::string id, std::string typeName);
    void upgrade(const std::string& id, const std::string& typeName);
    Promise<> upgradeBuilding(std::string id, Ref<Building> building);
    // Shows how to finish the only building of the type, if it has the given level and is under construction.
    void accelerateNew(const std::string& id, const std::string& typeName, int level = 0);
    Promise<> accelerateBuilding(std::string id, Ref<Building> building);
    Promise<> openBuilding(std::string id, std::string typeName);

    CMain& _cmain;
    Handle _nextStep;
    Handle _nextShake;
    // The present step, which ends when another building is shown.
    Scope _lesson;
    bool _hasGreeted = false; // whether the lessons have begun, with the first plot
    int _advicesShown = 0; // after some, the step "advice" counts as completed
};

}
