#include "game/team/CTeam.h"

#include "runtime/Sort.h"

#include <sstream>

namespace game {

Value CTeam::parseGears(const Value& gears)
{
    if (gears.isList())
        return gears;
    std::vector<Value> list;
    std::istringstream entries { std::string(gears.text()) };
    for (std::string entry; std::getline(entries, entry, ',');)
        if (const auto end = entry.find('_'); end != std::string::npos)
            list.push_back({ { "type", entry.substr(0, end) }, { "level", parseInt(entry.substr(end + 1)) } });
    sortStable(list, [](const Value& one, const Value& other) { return one["type"].text() < other["type"].text(); });
    return list;
}

}
