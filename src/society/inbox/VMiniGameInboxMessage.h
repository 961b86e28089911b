#pragma once

#include "core/Spacing.h"
#include "society/VMiniGameView.h"
#include "society/inbox/MiniGameInboxMessage.h"
#include "ui/IfGiven.h"
#include "ui/Text.h"

namespace society {

// An open letter with its sender, recipients, date and text, and a button to reply.
class VMiniGameInboxMessage : public VMiniGameView {
public:
    using Reply = Fn<std::optional<Promise<>>(const Ref<MiniGameInboxMessage>&)>;
    struct Data {
        IfGiven<Ref<MiniGameInboxMessage>> message {};
        IfGiven<Reply> replyFn {};
    };

    using VMiniGameView::VMiniGameView;

    Spacing spacingHeader;
    Spacing spacingBody; // only its paddings count
    Spacing spacingFooter; // only marginT counts, the gap above the reply button

    // The theme must add every part once, before setup(): the backgrounds first, so that they are behind the texts.
    void addHeaderBackground(Ref<DisplayObject> background) { _headerBackground = put(std::move(background)); }
    void addBodyBackground(Ref<DisplayObject> background) { _bodyBackground = put(std::move(background)); }
    void addFrom(Ref<Text> text) { _from = put(std::move(text)); }
    void addTo(Ref<Text> text) { _to = put(std::move(text)); }
    void addTitle(Ref<Text> text) { _title = put(std::move(text)); }
    void addDetails(Ref<Text> text) { _details = put(std::move(text)); }
    void addText(Ref<Text> text) { _text = put(std::move(text)); }
    // The button is hidden for letters without a sender.
    void addReply(Ref<Button> button);

    void setup(const Data& data);
    // Sets the width and makes the view as high as the letter.
    void setW(double w) override;

private:
    Ref<MiniGameInboxMessage> _message;
    Reply _replyFn;

    Ref<DisplayObject> _headerBackground;
    Ref<DisplayObject> _bodyBackground;
    Ref<Text> _from;
    Ref<Text> _to;
    Ref<Text> _title;
    Ref<Text> _details; // the date
    Ref<Text> _text;
    Ref<Button> _reply;
};

}
