#pragma once

#include "game/strategy/Strategy.h"

namespace game {

class StrategyCarac;

// A game plan: its plays, its settings, and the conditions under which it suits.
class StrategyGroup : public Model {
public:
    static constexpr std::string_view FIRST = "default"; // the name of the plan that each club begins with

    int groupId = 0; // 0 until the plan is saved
    std::string name;
    Value data = Value::record(); // the settings by their names
    Value savedData = Value::record(); // settings as the server has them
    bool enabled = false;
    bool editable = false;
    std::vector<Ref<Strategy>> strategies;
    Ref<Strategy> base;

    Signal<> signalUpdated;

    bool isChanged() const { return data != savedData; }
    std::string title() const; // name to show; the first plan of a club has a translated one
    void addStrategy(Ref<Strategy> strategy);
    void removeStrategy(const Ref<Strategy>& strategy);
    bool hasStrategyId(int strategyId) const;
    // Returns the settings to show. Null stands for a separator.
    std::vector<Ref<StrategyCarac>> caracs();

    // Settings that the manager has changed but not saved are kept.
    void fromJSON(const Value& json, const ModelProvider& provider) override;
    const Fields& fields() const override;
};

}
