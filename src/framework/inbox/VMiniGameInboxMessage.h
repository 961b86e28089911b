/*
 * Declares the view of one opened letter, made of a header, a body and a footer with a spacing
 * each. The theme's parts become children in the order in which they are added, so a background
 * added late would cover the texts. setup() then supplies the letter and the function for replies.
 */
#pragma once

#include "core/Spacing.h"
#include "framework/inbox/MiniGameInboxMessage.h"
#include "framework/view/VMiniGameView.h"
#include "ui/Given.h"

namespace framework {

// An open letter: who wrote it to whom and when, what he wrote, and the way to answer.
class VMiniGameInboxMessage : public VMiniGameView {
public:
    using Reply = Fn<std::optional<Promise<>>(const Ref<MiniGameInboxMessage>&)>;
    struct Data {
        Given<Ref<MiniGameInboxMessage>> message {};
        Given<Reply> replyFn {};
    };

    using VMiniGameView::VMiniGameView;

    Spacing spacingHeader;
    Spacing spacingBody;
    Spacing spacingFooter;

    // The backgrounds come first.
    void addHeaderBackground(Ref<DisplayObject> background) { put(_headerBackground, std::move(background)); }
    void addBodyBackground(Ref<DisplayObject> background) { put(_bodyBackground, std::move(background)); }
    void addFrom(Ref<Text> text) { put(_from, std::move(text)); }
    void addTo(Ref<Text> text) { put(_to, std::move(text)); }
    void addTitle(Ref<Text> text) { put(_title, std::move(text)); }
    void addDetails(Ref<Text> text) { put(_details, std::move(text)); }
    void addText(Ref<Text> text) { put(_text, std::move(text)); }
    void addReply(Ref<Button> button);

    void setup(const Data& data);
    // As high as the letter then.
    void setW(double w) override;

private:
    // Keeps the part for later use and shows it above those added before. T is deduced from both
    // arguments, so the part must be a Ref of exactly the field's type.
    template <class T> void put(Ref<T>& place, Ref<T> part)
    {
        place = std::move(part);
        addChild(place);
    }

    Ref<MiniGameInboxMessage> _message;
    // May return no promise, so whoever calls it must handle an empty result.
    Reply _replyFn;

    Ref<DisplayObject> _headerBackground;
    Ref<DisplayObject> _bodyBackground;
    Ref<Text> _from;
    Ref<Text> _to;
    Ref<Text> _title;
    Ref<Text> _details;
    Ref<Text> _text;
    Ref<Button> _reply;
};

}
