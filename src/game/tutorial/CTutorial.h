#pragma once

#include "core/Await.h"
#include "framework/MiniGameTutorial.h"
#include "framework/TutorialOptions.h"
#include "game/Forward.h"

namespace game {

class VMatchMenu;
class VStrategy;
class VStrategyAdvanced;

// Leads a new club through its first buildings, and shows the manager how to do what the advisor proposes.
class CTutorial : public MiniGameTutorial {
public:
    using BuildingTypes = std::vector<Ref<BuildingType>>;

    explicit CTutorial(CMain& root);

    void init();
    Promise<> welcome();

    Promise<> show(const std::string& id, TutorialOptions options) override;
    void hide() override;
    // Ends the step as if the manager had done it.
    void next();

    // Looks which step the club needs next, once for many calls.
    void buildings();
    // What the building tells to be done needs no step any more.
    void handleBuilding(const Building& building);
    // A new club can build only what it needs next.
    BuildingTypes filterAvailableBuildingTypes(BuildingTypes types) const;
    // When a step opened it: the manager can only build.
    void buildingDialog(const Ref<VBuildingDialog>& dialog);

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
    void accelerateCurrentBuilding();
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
    Promise<> playMatch();

    // What is to be done on a page that has opened.
    Promise<> training(Ref<VTraining> page);
    void auctions();
    Promise<> finance(Ref<VFinance> page);
    Promise<> strategy(Ref<VStrategy> page);
    void closeMatchView(VView& page);
    // After new players came: they wait at the end of the bench.
    Promise<> premiumPack(Ref<VStrategy> page);
    // Its help button moves until the manager has looked there.
    void player(VPlayerDialog& dialog);
    void matchMenu(VMatchMenu& page);
    void advancedStrategy(VStrategyAdvanced& page);
    void strategyEditor(VStrategyEditor& page);
    // Whoever has read a help page needs no hint to it any more.
    void learn(const std::string& id);

    // Points at the advisor's bubble.
    void advice(bool overlay = true);

private:
    VBuildings& map() const;
    void closeView(VView& page);
    // With a bubble that leaves the rest of the page alone.
    void pointAt(const std::string& id, const Ref<Button>& button, VView& page);
    void helpOn(const std::string& id, const Ref<Button>& button, VView& view);
    void shakeHelp(const std::string& id, const Ref<Button>& button, Millis wait);
    bool isMapInFront() const;
    void showNextStep();
    // For what the manager didn't ask for: what he has skipped rests until the next start.
    template <class Lesson> void offer(const std::string& id, Lesson lesson)
    {
        if (!wasSkipped(id))
            (this->*lesson)();
    }
    // Brings the map to the front.
    void closeViews();
    void setDialogModal(VBuildingDialog& dialog, bool modal);

    // The map moves to a building, which the manager touches if he is to select it.
    Promise<> showVBuilding(std::string id, Ref<VBuilding> view, bool select = true);
    // He presses this button of its actions.
    Promise<> showBuildingAction(std::string id, Ref<Building> building, std::string action, TutorialOptions options);

    Promise<> build(std::string id, std::string typeName);
    void upgrade(const std::string& id, const std::string& typeName);
    Promise<> upgradeBuilding(std::string id, Ref<Building> building);
    // The only one of its type, while it is built to the next level.
    void accelerateNew(const std::string& id, const std::string& typeName, int level = 0);
    Promise<> accelerateBuilding(std::string id, Ref<Building> building);
    Promise<> openBuilding(std::string id, std::string typeName);

    CMain& _cmain;
    Handle _nextStep;
    Handle _nextShake;
    // Ends when another building is shown.
    Scope _lesson;
    int _advicesShown = 0;
};

}
