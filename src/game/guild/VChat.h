#pragma once

#include "core/Deferred.h"
#include "game/guild/ChatMessage.h"
#include "game/guild/VChatMessageItem.h"
#include "ui/FrameListener.h"
#include "ui/Given.h"
#include "ui/InfiniteDynamicList.h"
#include "ui/Input.h"
#include "ui/SidePanel.h"

namespace game {

// The guild's chat in a drawer at the left edge of the map, with the newest line at its top.
class VChat : public SidePanel {
public:
    using Messages = std::vector<Ref<ChatMessage>>;
    struct Data {
        Given<Ref<Team>> team {}; // the manager's
        Given<Fn<bool()>> hasClubhouseFn {};
        // Fails when the text could not be sent.
        Given<Fn<std::optional<Promise<>>(const std::string& text)>> sendFn {};
        Given<Fn<void(const Ref<ChatMessage>&)>> showMatchFn {};
        Given<Fn<std::optional<Promise<>>(const Ref<ChatMessage>&)>> sendHealFn {};
    };

    void setup(const Data& data);
    // All that the room has, the oldest first.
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
    // To the nearest request for heals that doesn't wholly show.
    void jump(bool down);
    std::optional<int> findRequest(bool down);
    void updateJumps();

    Ref<Team> _team;
    Handle _onTeam;
    Fn<bool()> _hasClubhouseFn;
    Fn<std::optional<Promise<>>(const std::string&)> _sendFn;
    Fn<void(const Ref<ChatMessage>&)> _showMatchFn;
    Fn<std::optional<Promise<>>(const Ref<ChatMessage>&)> _sendHealFn;

    Messages _messages; // the newest first
    Ref<Input> _input;
    Ref<Button> _send;
    InfiniteDynamicList::Pool _rows { [this] { return make<VChatMessageItem>(*this); } };
    Ref<ListOf<ChatMessage, InfiniteDynamicList>> _list;
    Ref<Text> _none; // in place of the lines of a new guild
    Ref<Button> _up;
    Ref<Button> _down;
    Ref<FrameListener> _frame;
    Image* _border = nullptr; // of the open drawer
    Container* _notice = nullptr;
    Image* _noticePicture = nullptr;
    Ref<Text> _noticeText;
    Ref<VMiniGameLoading> _loading;
    Handle _loadingDelay;
};

}
