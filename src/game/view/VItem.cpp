/*
 * Forms a list row with a background and optional columns, each a plain text or a label with an
 * icon. Subclasses add columns once and then fill them for an item or title them for a heading.
 * setData() with null turns the row into a heading by restyling its texts and hiding the
 * background.
 */
#include "game/view/VItem.h"

#include "core/Lang.h"
#include "core/Model.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/IconLabel.h"

namespace game {

void VItem::construct()
{
    InfiniteContainerItem::construct();
    _background = &add<Image>(G::theme().texture("item_background_black_dark"));
    // The qualified call keeps a subclass's setH() from running before its own parts exist.
    VItem::setH(Theme::listItemHeight);
}

Text* VItem::addText(HorizontalAlign align)
{
    const auto text = put(G::theme().createText(G::theme().textSettingsWhite.aligned(align)));
    // Centres the text in the present height. A later setH() only stretches the background.
    text->setY(half(h() - text->height()));
    return _texts.emplace_back(text.get());
}

IconLabel* VItem::addIconLabel(const std::string& icon)
{
    const auto label = put(G::theme().createIconLabelWhite(G::theme().texture(icon)));
    label->setY(half(h() - label->h()));
    _texts.push_back(label->label());
    return label.get();
}

void VItem::addColumn(double width, const char* icon)
{
    Cell cell { width };
    if (icon)
        (cell.label = addIconLabel(icon))->setW(width);
    else
        (cell.text = addText(HorizontalAlign::Right))->setWidth(width);
    _columns.push_back(cell);
}

// A null icon keeps the former picture. The icon is switched on again because titleColumn() may
// have hidden it.
void VItem::fillColumn(std::size_t n, const std::string& text, const char* icon)
{
    const Cell& cell = _columns[n];
    if (!cell.label)
        return cell.text->setText(text);
    if (icon)
        cell.label->iconImage()->setTexture(G::theme().texture(icon));
    toggleIcon(*cell.label, true);
    cell.label->setText(text);
}

void VItem::titleColumn(std::size_t n, const std::string& key)
{
    const Cell& cell = _columns[n];
    const auto text = key.empty() ? "" : G::lang().t(key);
    if (!cell.label)
        return cell.text->setText(text);
    toggleIcon(*cell.label, false);
    cell.label->setText(text);
}

void VItem::setColumnsVisible(bool visible)
{
    for (const auto& cell : _columns)
        cell.shown().setVisible(visible);
}

void VItem::setTitle(Text& text, bool isTitle)
{
    const auto& theme = G::theme();
    // Changes a copy of the text's own format, so that its alignment stays.
    TextFormat format = text.settings();
    format.font = (isTitle ? theme.textSettingsWhiteSmall : theme.textSettingsWhite).font;
    format.color = isTitle ? TITLE_COLOR : WHITE;
    text.setFormat(std::move(format));
}

bool VItem::isSame(const Object* former, const Object* item) const
{
    // Null and items that aren't models count as the same, so taps go on for them. Only a
    // different model ends them.
    return former == item || !dynamic_cast<const Model*>(item);
}

void VItem::setData(Ref<Object> item)
{
    // Whoever holds the row meant what it showed before.
    if (const auto former = std::exchange(_item, item); !isSame(former.get(), item.get()))
        endTaps();
    for (auto* const text : _texts)
        setTitle(*text, !item);
    _background->setVisible(bool(item));
    setShade("black");
}

void VItem::setShade(const std::string& color, bool alternates)
{
    // Black rows always alternate, with odd ones dark. Other colours stay light unless asked to
    // alternate.
    const bool dark = (alternates || color == "black") && odd();
    _background->setTexture(G::theme().texture("item_background_" + color + (dark ? "_dark" : "_light")));
}

void VItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    _background->setWidth(w);
    for (unsigned n = 0; n < _columns.size(); ++n)
        _columns[n].shown().setX(columnX(n));
}

void VItem::setH(double h)
{
    InfiniteContainerItem::setH(h);
    _background->setHeight(h);
}

double VItem::columnX(unsigned n) const
{
    // Without added columns, equal ones are counted from the right. With w 500, padding 20, width
    // 100, spacing 10 and three columns, the last is at 380 and the first at 160.
    if (_columns.empty())
        return w() - padding - columnWidth - (columnWidth + spacing) * (double(columnNumber) - n - 1);
    // Starts one spacing too far right, since the loop takes off a spacing for the last column
    // too. With w 400, padding 20, spacing 10 and widths 80 and 60, the columns are at 230 and
    // 320.
    double x = w() - padding + spacing;
    for (std::size_t behind = n; behind < _columns.size(); ++behind)
        x -= _columns[behind].width + spacing;
    return x;
}

bool VItem::odd() const { return list() && list()->indexOfRow(*this) % 2 == 1; }

void VItem::toggleIcon(IconLabel& label, bool visible)
{
    label.icon()->setScaleX(visible ? 1 : 0);
    label.setText(label.text()); // places the text anew
}

}
