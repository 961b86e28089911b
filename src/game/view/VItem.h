#pragma once

#include "game/Forward.h"
#include "ui/IconLabel.h"
#include "ui/ListOf.h"

namespace game {

// A column of a table: its title, and how to show an item in it.
template <class T> struct Column {
    const char* title; // key of the title's text, or empty
    double width;
    std::string (*text)(const T& item);
    const char* icon = nullptr; // icon beside the text
    const char* (*iconOf)(const T& item) = nullptr; // returns an item's own icon, never null; needs `icon`, too
};

// The base of the rows of lists. A null item is the row of the column titles, unless a subclass says otherwise.
class VItem : public InfiniteContainerItem {
public:
    // Subclasses call this first, then fill their own texts.
    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;

    // Hides or shows an icon. The text uses the room of a hidden icon.
    static void toggleIcon(IconLabel& label, bool visible);

protected:
    void construct() override;

    double padding = 7; // at both ends of the row
    double spacing = 15; // between columns
    // Width and number of equal columns at the right end of the row.
    double columnWidth = 0;
    unsigned columnNumber = 0;
    double columnX(unsigned n) const; // left edge of a column; 0 is the leftmost
    // Adds the columns of a table, which have their own widths. columnWidth and columnNumber then have no effect.
    template <class T, std::size_t N> void addColumns(const Column<T> (&table)[N])
    {
        for (const auto& column : table)
            addColumn(column.width, column.icon);
    }
    // Fills the columns with an item, or with the titles if it is null.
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

    // Shows the columns of addColumns(), or hides them to make room for something else.
    void setColumnsVisible(bool visible);

    static constexpr Color TITLE_COLOR = 0x8ed0f2; // colour of the column titles
    // Replaces the font and colour of a text: small and coloured for a column title, or white for a value.
    static void setTitle(Text& text, bool isTitle);
    // Add a text in the middle of the row's height. Each setData() resets its font and colour with setTitle().
    Text* addText(HorizontalAlign align);
    IconLabel* addIconLabel(const std::string& icon);

    // Returns whether a tap on the former item means the new one, too. Override this if the records are made anew for
    // each load, as items of other kinds are.
    virtual bool isSame(const Object* former, const Object* item) const;

    bool odd() const;
    // Returns the nearest parent of class T, such as the screen; null if there is none.
    template <class T> T* holder() const
    {
        for (const DisplayObject* at = this; at; at = at->parent())
            if (auto* const found = dynamic_cast<T*>(at->parent()))
                return found;
        return nullptr;
    }

    Image* background() const { return _background; }
    // Sets the colour of the background: "black", "green", "red" or "blue". "black" always alternates between two
    // shades from row to row, the others only with `alternates`. Each setData() resets it to "black".
    void setShade(const std::string& color, bool alternates = false);

private:
    struct Cell {
        double width;
        Text* text = nullptr;
        IconLabel* label = nullptr; // instead of `text` in columns with an icon

        DisplayObject& shown() const { return label ? static_cast<DisplayObject&>(*label) : *text; }
    };
    void addColumn(double width, const char* icon);
    void fillColumn(std::size_t n, const std::string& text, const char* icon);
    void titleColumn(std::size_t n, const std::string& key);

    Ref<Object> _item;
    std::vector<Cell> _columns;
    Image* _background = nullptr;
    std::vector<Text*> _texts;
};

}
