#pragma once

#include "game/Forward.h"
#include "ui/IconLabel.h"
#include "ui/InfiniteContainer.h"

namespace game {

// The base of the rows of lists. A null item is the row of the column titles.
class VItem : public InfiniteContainerItem {
public:
    // Subclasses call it first, then fill their own texts.
    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;

    // The text takes the room of a hidden icon.
    static void toggleIcon(IconLabel& label, bool visible);

protected:
    void construct() override;

    double padding = 7; // at both ends
    double spacing = 15; // between columns
    // Columns stand side by side at the right end.
    double columnWidth = 0;
    unsigned columnNumber = 0;
    double columnX(unsigned n) const;

    static constexpr Color TITLE_COLOR = 0x8ed0f2; // of the columns
    // In the middle of its height, in the colour that the row gives it.
    Text* addText(HorizontalAlign align);
    IconLabel* addIconLabel(const std::string& icon);

    bool odd() const;
    // The screen that it is in, or what else holds the list; null when none is of that class.
    template <class T> T* holder() const
    {
        for (const DisplayObject* at = this; at; at = at->parent())
            if (auto* const found = dynamic_cast<T*>(at->parent()))
                return found;
        return nullptr;
    }

    Image* background() const { return _background; }
    // "green", "red" and "blue" mark what the player takes part in; "black" is that of all others, which alternates.
    void setShade(const std::string& color, bool alternates = false);

private:
    Image* _background = nullptr;
    std::vector<Text*> _texts;
};

}
