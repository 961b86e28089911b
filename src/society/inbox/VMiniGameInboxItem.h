#pragma once

#include "core/Spacing.h"
#include "framework/view/VMiniGameRow.h"
#include "society/inbox/MiniGameInboxMessage.h"
#include "ui/Image.h"
#include "ui/ListOf.h"
#include "ui/Text.h"

namespace society {

// A row of the inbox: a letter's sender and title.
class VMiniGameInboxItem : public RowOf<MiniGameInboxMessage, VMiniGameRow<InfiniteContainerItem>> {
public:
    explicit VMiniGameInboxItem(SocietyTheme& theme);
    ~VMiniGameInboxItem() override;

    Spacing spacing;

    // The theme must add all parts before the row is shown; only the icon can be missing.
    void addBackground(Ref<DisplayObject> background) { _background = put(std::move(background)); }
    // All letters have the same icon, which is paler once a letter is read. Null adds none.
    void addIcon(const Ref<Texture>& texture);
    void addFrom(Ref<Text> text) { _from = put(std::move(text)); }
    void addTitle(Ref<Text> text) { _title = put(std::move(text)); }

protected:
    void show(const Ref<MiniGameInboxMessage>& message) override;
    void layOut() override;

private:
    Ref<SocietyTheme> _theme;
    Ref<DisplayObject> _background;
    Ref<Image> _icon;
    Ref<Text> _from;
    Ref<Text> _title;
};

}
