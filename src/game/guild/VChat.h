#pragma once

#include "core/Deferred.h"
#include "game/guild/ChatMessage.h"
#include "game/guild/VChatMessageItem.h"
#include "ui/FrameListener.h"
#include "ui/IfGiven.h"
#include "ui/InfiniteDynamicList.h"
#include "ui/Input.h"
#include "ui/SidePanel.h"

namespace game {

// The chat panel at the left edge of the map, newest message on top.
class VChat : public SidePanel {
public:
    using Messages = std::vector<Ref<ChatMessage>>;
    struct Data {
        IfGiven<Ref<Team>> team {}; // the manager's club
        IfGiven<Fn<bool()>> hasClubhouseFn {}; // whether the manager has the building needed to join a guild
        // The promise fails if the text couldn't be sent. Without a promise, the text counts as sent.
        IfGiven<Fn<std::optional<Promise<>>(const std::string& text)>> sendFn {};
        IfGiven<Fn<void(const Ref<ChatMessage>&)>> showMatchFn {};
        IfGiven<Fn<std::optional<Promise<>>(const Ref<ChatMessage>&)>> sendHealFn {};
    };

    void setup(const Data& data);
    // Shows all messages of the room, given oldest first.
    void updateMessages(const Messages& messages);
    void clear() { updateMessages({}); }
    void showLoadingDelayed(Millis delay = 500ms);
    void hideLoading();

    void showMatch(const Ref<ChatMessage>& message) { _showMatchFn(message); }
    Promise<> sendHeal(const Ref<ChatMessage>& message) { return _sendHealFn(message).value_or(resolvedWith()); }

    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;
    void updateButton() override;

private:
    void update();
    void send();
    void layOut();
    Ref<Button> createGreen(const char* icon);
    // Returns the index of the nearest request for heals that the manager can answer and that isn't fully visible,
    // above or below the visible messages.
    std::optional<int> findRequest(bool down);
    void scrollToRequest(bool down);
    void updateJumps();

    Ref<Team> _team;
    Handle _onTeam;
    Fn<bool()> _hasClubhouseFn;
    Fn<std::optional<Promise<>>(const std::string&)> _sendFn;
    Fn<void(const Ref<ChatMessage>&)> _showMatchFn;
    Fn<std::optional<Promise<>>(const Ref<ChatMessage>&)> _sendHealFn;

    Messages _messages; // newest first
    Ref<Input> _input;
    std::string _unsent; // what failures have put back at the start of the input
    Ref<Button> _send;
    InfiniteDynamicList::Pool _rows { [this] { return make<VChatMessageItem>(*this); } };
    Ref<ListOf<ChatMessage, InfiniteDynamicList>> _list;
    Ref<Text> _none; // shown while there are no messages
    Ref<Button> _requestAbove; // scrolls up to the next request for heals
    Ref<Button> _requestBelow; // scrolls down to the next request for heals
    Ref<FrameListener> _frame;
    Image* _border = nullptr; // right edge of the open panel
    Container* _notice = nullptr; // shown to a manager without a guild
    Image* _noticePicture = nullptr;
    Ref<Text> _noticeText;
    Ref<VMiniGameLoading> _loading;
    Handle _loadingDelay;
};

}
