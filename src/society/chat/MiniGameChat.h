#pragma once

#include "runtime/Signal.h"
#include "society/chat/MiniGameChatItem.h"

namespace society {

// A chat room as this device knows it.
class MiniGameChat : public Object {
public:
    std::vector<Ref<MiniGameChatItem>> items; // the oldest first
    // The server tells what came after it.
    std::uint32_t latestId = 0;
    bool isLoaded = false;

    Signal<> signalLoaded; // once
    Signal<Ref<MiniGameChatItem>> signalItemAdded;
    Signal<Ref<MiniGameChatItem>> signalItemRemoved;
    Signal<Ref<MiniGameChatItem>> signalItemUpdated;
    Signal<bool> signalNew; // whether there is something that the manager has not seen

    // Null when there is none.
    Ref<MiniGameChatItem> getItem(std::uint32_t id) const;
    // Since 1970 where no item has a time.
    double timeSinceLastItem() const;
    bool hasNew() const { return !items.empty() && items.back()->isNew; }
    void markAllRead();
};

}
