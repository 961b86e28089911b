#pragma once

#include "game/Forward.h"
#include "runtime/Timeline.h"
#include "ui/Action.h"
#include "ui/Container.h"
#include "ui/Given.h"
#include "ui/Image.h"
#include "ui/Layout.h"

#include <array>

namespace game {

// What can be done with the selected slot: a row of buttons that slides up at the bottom of the map.
class VBuildingActions : public Container {
public:
    struct Data {
        Given<Ref<Building>> building {};
        Given<Ref<Team>> team {};
        // Of the next slot.
        Given<double> unlockPrice {};
        Given<double> unlockPremiumPrice {};
        // Without one its button does not show.
        Given<Action> detailsFn {};
        Given<Action> moveFn {};
        Given<Action> cancelFn {};
        Given<Action> deleteFn {};
        Given<Fn<std::optional<Promise<>>(bool premium)>> unlockFn {};
        Given<Action> buildFn {};
        Given<Action> upgradeFn {};
        Given<Action> accelerateFn {};
        Given<Action> pickupFn {};
        Given<Action> openFn {};
        Given<Action> healsFn {};
        // At every tap on the bar.
        Given<Fn<void()>> clickFn {};
    };
    void setup(const Data& data);
    void cleanup() override;
    void setW(double w) override;

    Promise<> show();
    Promise<> hide();
    // "unlock", "build", "upgrade", "accelerate" or "open"; null for any other.
    Button* getButton(std::string_view name) const;

    // Hangs it over the upper edge of a large button, whose text makes room.
    static void addIcon(Button& large, const Ref<Texture>& icon);

protected:
    void construct() override;

private:
    enum Id : std::size_t {
        DETAILS,
        MOVE,
        CANCEL,
        DELETE,
        UNLOCK,
        UNLOCK_PREMIUM,
        BUILD,
        UPGRADE,
        ACCELERATE,
        PICKUP,
        OPEN,
        HEALS,
        COUNT
    };
    struct Kind;
    static const std::array<Kind, COUNT> KINDS;

    Ref<Button> createButton(const Kind& kind);
    bool isPossible(Id id) const;
    void update();
    void showPrices();
    void followStock();
    void followPrice();
    void followHeals();
    void showOpen();
    void updateLayout();
    void slide(double y, Millis time);

    std::array<Button*, COUNT> _buttons {};
    std::optional<LayoutHorizontal> _layout;
    Ref<Timeline> _sliding;
    Scope _followed; // the models, while it is shown
    Scope _counted; // what runs down

    Ref<Building> _building;
    Ref<Team> _team;
    double _unlockPrice = NAN;
    double _unlockPremiumPrice = NAN;
    Fn<std::optional<Promise<>>(bool)> _unlockFn;
    Fn<void()> _clickFn;
    Ref<TouchListener> _touch;
};

}
