/*
 * Finds, dates and marks the items of a room, working from the newest one back.
 */
#include "society/chat/MiniGameChat.h"

#include "core/TimeUtils.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace society {

Ref<MiniGameChatItem> MiniGameChat::getItem(std::uint32_t id) const
{
    const auto newestFirst = items | std::views::reverse;
    const auto found = std::ranges::find(newestFirst, id, &MiniGameChatItem::id);
    return found == newestFirst.end() ? nullptr : *found;
}

double MiniGameChat::timeSinceLastItem() const
{
    // An empty room and an undated item both give NaN, which now() replaces.
    const double age = items.empty() ? NAN : items.back()->t();
    return std::isnan(age) ? TimeUtils::now() : age;
}

void MiniGameChat::markAllRead()
{
    // New items are together at the end, so the first read one ends the search.
    for (const auto& item : items | std::views::reverse) {
        if (!item->isNew)
            return;
        item->isNew = false;
    }
}

}
