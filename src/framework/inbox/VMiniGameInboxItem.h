#pragma once

#include "core/Spacing.h"
#include "framework/Forward.h"
#include "ui/Image.h"
#include "ui/InfiniteContainer.h"
#include "ui/Text.h"

namespace framework {

// A letter in the list: who has written it, and its title.
class VMiniGameInboxItem : public InfiniteContainerItem {
public:
    explicit VMiniGameInboxItem(MiniGameTheme& theme);
    ~VMiniGameInboxItem() override;

    Spacing spacing;

    void addBackground(Ref<DisplayObject> background);
    // Without a texture there is none.
    void addIcon(const Ref<Texture>& texture);
    void addFrom(Ref<Text> text);
    void addTitle(Ref<Text> text);

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;

private:
    void layOut();

    Ref<MiniGameTheme> _theme;
    Ref<DisplayObject> _background;
    Ref<Image> _icon;
    Ref<Text> _from;
    Ref<Text> _title;
};

}
