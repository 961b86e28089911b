#pragma once

#include "game/strategy/Strategy.h"

namespace game {

class StrategyCarac;

// A game plan: its plays, and the settings that say when it suits and how the side plays.
class StrategyGroup : public Model {
public:
    static constexpr std::string_view FIRST = "default"; // the name of the plan that each club begins with

    int groupId = 0; // 0 before it is saved
    std::string name;
    Value data = Value::record(); // the settings by their names
    Value savedData = Value::record(); // as the server has them
    bool enabled = false;
    bool editable = false;
    std::vector<Ref<Strategy>> strategies;
    Ref<Strategy> base;

    Signal<> signalUpdated;

    bool isChanged() const { return data != savedData; }
    std::string title() const; // its name for the manager; the first plan of a club has none of its own
    void addStrategy(Ref<Strategy> strategy);
    void removeStrategy(const Ref<Strategy>& strategy);
    bool hasStrategyId(int strategyId) const;
    // Null stands for a separator.
    std::vector<Ref<StrategyCarac>> caracs();

    // Settings that the manager has changed stay as they are until they are saved.
    void fromJSON(const Value& json, const ModelProvider& provider) override;
    const Fields& fields() const override;
};

}
