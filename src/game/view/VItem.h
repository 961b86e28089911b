#pragma once

#include "game/Forward.h"
#include "ui/IconLabel.h"
#include "ui/ListOf.h"

namespace game {

// What rows show of their items side by side, below a title each.
template <class T> struct Column {
    const char* title; // the key of its text, or empty
    double width;
    std::string (*text)(const T& item);
    const char* icon = nullptr; // beside the text
    const char* (*iconOf)(const T& item) = nullptr; // where it depends on the item
};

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
    // In place of these, those of a table, each as wide as it says.
    template <class T, std::size_t N> void addColumns(const Column<T> (&table)[N])
    {
        for (const auto& column : table)
            addColumn(column.width, column.icon);
    }
    // The titles without an item.
    template <class T, std::size_t N> void showColumns(const Column<T> (&table)[N], const Ref<T>& item)
    {
        for (std::size_t n = 0; n < N; ++n) {
            const auto& column = table[n];
            if (item)
                fillColumn(n, column.text(*item), column.iconOf ? column.iconOf(*item) : nullptr);
            else
                titleColumn(n, column.title);
        }
    }

    // For something else in their place.
    void setColumnsVisible(bool visible);

    static constexpr Color TITLE_COLOR = 0x8ed0f2; // of the columns
    // The titles of a table are all equally small, however long they are; what they head is white.
    static void setTitle(Text& text, bool isTitle);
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
    // "green", "red" and "blue" mark what the manager takes part in; "black" is that of all others, which alternates.
    void setShade(const std::string& color, bool alternates = false);

private:
    struct Cell {
        double width;
        Text* text = nullptr;
        IconLabel* label = nullptr; // in place of the text

        DisplayObject& shown() const { return label ? static_cast<DisplayObject&>(*label) : *text; }
    };
    void addColumn(double width, const char* icon);
    void fillColumn(std::size_t n, const std::string& text, const char* icon);
    void titleColumn(std::size_t n, const std::string& key);

    std::vector<Cell> _columns;
    Image* _background = nullptr;
    std::vector<Text*> _texts;
};

}
