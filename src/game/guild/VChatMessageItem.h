#pragma once

#include "game/guild/ChatMessage.h"
#include "ui/ListOf.h"
#include "ui/ProgressBar.h"

namespace game {

// A chat message: a text, an event in the guild, a shared match or a request for heals.
class VChatMessageItem : public RowOf<ChatMessage> {
public:
    explicit VChatMessageItem(VChat& chat)
        : _chat(chat)
    {
    }

    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<ChatMessage>& message) override;

private:
    void update();
    void showText(const std::string& text);
    void showEvent();
    void showMatch();
    void showHeals();
    void showTime();
    void fadeOutAnsweredRequest();

    VChat& _chat;
    Ref<ChatMessage> _message;
    Handle _onMessage;
    Handle _onTime;
    Handle _fade;

    Ref<Text> _name;
    Ref<Text> _time;
    Ref<Text> _text;
    Ref<Button> _play;
    Ref<ProgressBar> _progress;
    Ref<Button> _give;
    Ref<Text> _event; // also the names of those who sent heals
    Image* _line = nullptr; // below the message
};

}
