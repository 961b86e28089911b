#pragma once

#include "game/strategy/Strategy.h"

namespace game {

class StrategyCarac;

// A game plan: its plays and settings. Some settings are conditions, by which a match picks the best plan.
class StrategyGroup : public Model {
public:
    static constexpr std::string_view FIRST = "default"; // the name of the plan that each club begins with

    int groupId = 0; // 0 until the plan is saved
    std::string name;
    Value data = Value::record(); // the settings by their names
    Value savedData = Value::record(); // settings as the server had them last, or as they are being saved
    bool enabled = false; // whether the line-up shows this plan; at most one is enabled. Matches use the others, too.
    bool editable = false; // whether the manager may change the plan
    std::vector<Ref<Strategy>> strategies;
    // The formation that the line-up shows and from which new plays are drawn: the play last added whose isBase() is
    // true, or null.
    Ref<Strategy> base;

    Signal<> signalUpdated;

    bool isChanged() const { return data != savedData; } // whether there are unsaved settings
    std::string title() const; // name to show; the first plan of a club has a translated one
    // Adds the play, unless the plan already has it or one of the same id other than 0. In any case, makes this plan
    // the play's group and sends signalUpdated.
    void addStrategy(Ref<Strategy> strategy);
    void removeStrategy(const Ref<Strategy>& strategy); // sends no signal, and leaves `base` as it is
    bool hasStrategyId(int strategyId) const;
    // Returns the settings to show. Null stands for a separator.
    std::vector<Ref<StrategyCarac>> caracs();

    // Reads the plan without its plays. If it has unsaved changes of its settings, they stay.
    void fromJSON(const Value& json, const ModelProvider& provider) override;
    const Fields& fields() const override;
    std::string toString() const;
};

}
