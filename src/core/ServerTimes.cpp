#include "core/ServerTimes.h"

namespace core {

static bool isTime(std::string_view name, const Value& value)
{
    constexpr std::string_view ENDING = "Time";
    return value.isNumber() && name.size() > ENDING.size() && name.ends_with(ENDING);
}

Value withTimesMoved(const Value& json, double by)
{
    if (json.isList()) {
        std::vector<Value> items;
        for (const Value& item : json.items())
            items.push_back(withTimesMoved(item, by));
        return items;
    }
    if (!json.isRecord())
        return json;
    std::vector<Value::Entry> entries;
    for (const auto& [name, value] : json.entries())
        entries.push_back({ name, isTime(name, value) ? value.number() + by : withTimesMoved(value, by) });
    return entries;
}

}
