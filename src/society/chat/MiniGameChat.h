#pragma once

#include "runtime/Signal.h"
#include "society/chat/MiniGameChatItem.h"

namespace society {

// The loaded part of a chat room.
class MiniGameChat : public Object {
public:
    std::vector<Ref<MiniGameChatItem>> items; // the oldest first
    // The highest id received. Requests ask for what is newer.
    std::uint32_t latestId = 0;
    bool isLoaded = false;

    Signal<> signalLoaded; // dispatched once
    Signal<Ref<MiniGameChatItem>> signalItemAdded;
    Signal<Ref<MiniGameChatItem>> signalItemRemoved;
    Signal<Ref<MiniGameChatItem>> signalItemUpdated;
    Signal<bool> signalNew; // passes true when there is something that the manager has not seen

    // Returns null when there is no such item.
    Ref<MiniGameChatItem> getItem(std::uint32_t id) const;
    // Milliseconds since the newest item, or since 1970 if there is none or it has no date.
    double timeSinceLastItem() const;
    // Whether the newest item arrived while the chat was hidden. Items of the first load never count.
    bool hasNew() const { return !items.empty() && items.back()->isNew; }
    void markAllRead(); // without a signal
};

}
