/*
 * Shows one help topic, with a column of tabs for its groups and the entries of the selected group
 * beside it. init() builds the parts that setup() then fills, so it has to run first. A change of
 * tab and the arrival of the pictures both lead to showFields(), which fills the rows again from
 * _groups.
 */
#include "game/help/VHelpDialog.h"

#include "core/Lang.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/help/VHelpItem.h"
#include "runtime/Box.h"
#include "ui/Button.h"

namespace game {

constexpr double SPACE = 10, TABS_WIDTH = 200, SEPARATOR_GAP = 4;
constexpr int CLOSE_INSIDE = 8;

void VHelpDialog::init()
{
    VDialog::init();
    // The dialog fills the screen, so the close button must be inside.
    settings.closeOffsetX = -CLOSE_INSIDE;
    settings.closeOffsetY = CLOSE_INSIDE;
    auto& theme = G::theme();
    // Added before the tabs, so that it is behind the mark of the selected tab.
    _separator = add<Image>(theme.texture("tabset_divider"));
    _tabs = put(theme.createVerticalTabset());
    _tabs->signalChange.listen(life(), [this] { showFields(); });
    _rows = add<FiniteList>(0);
    _summary = put(theme.createButton(G::lang().t("help.all")));
}

void VHelpDialog::setup(const HelpTopic& data)
{
    data.groups.applyTo(_groups);
    data.translationVars.applyTo(_translationVars);
    data.summaryFn.applyTo(_summary->click);
    const auto type = data.type.value();
    title->setText(G::lang().t("help.title") + (type.empty() ? "" : " - " + G::lang().t(type)));
    // Has to happen before the tabs are made, because showFields() uses the index of a tab as an
    // index into _groups.
    std::erase_if(_groups, [](const HelpTopic::Group& group) { return group.title.empty(); });
    InfiniteContainer::Items tabs;
    for (const auto& group : _groups)
        tabs.push_back(boxed(G::lang().t(group.title)));
    _tabs->setItems(std::move(tabs));
    _tabs->setSelectedIndex(data.tab.value());
    // Fills the rows directly, without relying on the tabs to signal a change.
    showFields();
    if (data.loadImages.value() && !G::assets().getAtlas("help"))
        G::assets().loadAtlas("help").then(shown(), [this] { showFields(); }).silent();
}

void VHelpDialog::showFields()
{
    const int tab = _tabs->selectedIndex();
    // A negative index means that no tab is selected; the empty list then hides all rows.
    const auto fields = tab < 0 ? std::vector<std::string>() : _groups[std::size_t(tab)].fields;
    // Rows are added but not removed: after a group of 6 entries, a group of 3 keeps 6 rows and
    // hides the last 3.
    while (_fields.size() < fields.size())
        _rows->addItem(_fields.emplace_back(make<VHelpItem>()));
    for (std::size_t i = 0; i < _fields.size(); ++i) {
        _fields[i]->setVisible(i < fields.size());
        if (_fields[i]->visible())
            _fields[i]->setData(fields[i], _translationVars, i % 2 == 1);
    }
    _rows->update();
    _rows->scrollTo(0, 0);
}

void VHelpDialog::layOut(Room inner)
{
    const Room tabs = inner.takeLeft(TABS_WIDTH, 2 * SPACE);
    fill(*_tabs, tabs);
    // Takes the bottom from a copy, so that `tabs` keeps its full height for the separator.
    spread(*_summary, Room(tabs).takeBottom(_summary->h()));
    _separator->setPosition(tabs.right() + SEPARATOR_GAP, tabs.y);
    _separator->setHeight(tabs.height);
    fill(*_rows, inner);
    _rows->update();
}

}
