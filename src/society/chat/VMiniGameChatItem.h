#pragma once

#include "core/Spacing.h"
#include "society/chat/MiniGameChatItem.h"
#include "ui/ListOf.h"
#include "ui/Text.h"

namespace society {

// A row of the chat, as high as its text.
class VMiniGameChatItem : public RowOf<MiniGameChatItem> {
public:
    explicit VMiniGameChatItem(SocietyGame& root)
        : game(root)
    {
    }

    SocietyGame& game;
    Spacing spacing; // margins around the background, paddings around the texts in it; set it before the width

    // Each part is optional, and is added once, before the width is set.
    void addBackground(Ref<DisplayObject> b) { _background = put(std::move(b)); }
    void addTitle(Ref<Text> t) { _title = put(std::move(t)); }
    void addText(Ref<Text> t) { _text = put(std::move(t)); }

    void setW(double w) override;
    // Called by the row itself: the next width or item replaces any other height.
    void setH(double h) override;

protected:
    void show(const Ref<MiniGameChatItem>& item) override;

private:
    void updateHeight();

    Ref<DisplayObject> _background;
    Ref<Text> _title;
    Ref<Text> _text;
};

}
