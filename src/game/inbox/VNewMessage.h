#pragma once

#include "game/guild/Guild.h"
#include "game/view/VDialog.h"
#include "runtime/Text.h"
#include "ui/Input.h"

namespace game {

struct Recipients;

// A dialog to write a message to members of the guild. Only captains can write to several members at once.
class VNewMessage : public VDialog {
public:
    using Teams = std::vector<Ref<Team>>;
    struct Data {
        IfGiven<Ref<Guild>> guild {};
        IfGiven<int> replyTo {}; // id of the club that gets the reply; 0 or absent for a new message
        // Sends the message, and closes the dialog. May return a promise to wait for.
        IfGiven<Fn<std::optional<Promise<>>(const std::string& text, const Teams& recipients)>> sendFn {};
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override;
    void focus() override { _text->focus(); }
    bool isBlank() const { return trim(_text->text()).empty(); }

protected:
    void layOut(Room inner) override;

private:
    void fillCandidates();
    void addRecipients(const Teams& teams);
    void showRecipients();
    void onBarClick();
    void showCandidates(bool shown, bool animate = true);
    void layOutCandidates();
    void updateSend();

    Ref<Guild> _guild;
    bool _isReply = false;
    bool _isCaptain = false;
    Teams _recipients;
    Fn<std::optional<Promise<>>(const std::string&, const Teams&)> _sendFn;

    Ref<Image> _bar;
    Ref<Text> _placeHolder;
    Ref<ListOf<Team, InfiniteCarousel>> _chips;
    Ref<TextArea> _text;
    Ref<Button> _send;
    // The list of possible recipients, which opens below the bar.
    Ref<Container> _candidates;
    Image* _candidatesBackground = nullptr;
    Ref<ListOf<Recipients>> _candidatesList;
    bool _areCandidatesShown = false;
    Handle _unfolding;
};

}
