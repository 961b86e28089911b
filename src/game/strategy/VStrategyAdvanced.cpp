/*
 * Links two lists: the selected plan fills the list of plays, and the selected play fills the
 * details or, for the settings entry, the settings of the plan. The steps are joined by
 * signalChange, so setting an index in code also moves the page on. _strategies holds the same
 * items in the same order as the list of plays, which lets a list index be used in both. A null
 * item stands for the tab that asks for a new plan or play. Changed settings are saved after a
 * pause, when another tab of the plans is selected and when the page is hidden.
 */
#include "game/strategy/VStrategyAdvanced.h"

#include "core/Lang.h"
#include "game/CAssets.h"
#include "game/strategy/VStrategyDetails.h"
#include "game/strategy/VStrategySettings.h"
#include "game/view/VVerticalTab.h"
#include "game/view/createLeft.h"
#include "runtime/Tween.h"
#include "ui/ButtonSettings.h"
#include "ui/ButtonToggle.h"

#include <algorithm>

namespace game {

constexpr double LIST_WIDTH = 200, SEPARATOR_GAP = 4;
constexpr Millis BEFORE_SAVING = 1s; // after the last change of a setting

// Returns whether the play can be enabled and disabled, unlike the settings and the base formation.
static bool canSwitch(const Strategy& strategy)
{
    return strategy.editable && !strategy.isBase() && !strategy.isOptions();
}

namespace {

    // A tab that shows a plan or a play, and updates with it. The last tab has no model, and creates a new one.
    template <class Model> class VModelTab : public RowOf<Model, VVerticalTab> {
    protected:
        void construct() override
        {
            this->VVerticalTab::construct();
            this->addIconImage(G::theme().texture("icon_black_edit"));
        }
        void show(const Ref<Model>& shown) override
        {
            this->VVerticalTab::setData(shown);
            // Must be set before text and icon are called, since both read it.
            model = shown;
            // Calls the virtual show, so that a derived tab also refreshes what it adds. The tab
            // for a new item has nothing to listen to.
            _onModel = model ? model->signalUpdated.listen(this->life(), [this] { show(model); }) : Handle();
            this->setTextLabel(text());
            this->setIconTexture(icon() ? G::theme().texture(icon()) : G::assets().emptyTexture);
        }
        virtual std::string text() const = 0;
        virtual const char* icon() const
        {
            return !model ? nullptr : model->editable ? "icon_black_edit" : "icon_black_locked";
        }

        Ref<Model> model;

    private:
        Handle _onModel;
    };

    class VStrategyGroupItem : public VModelTab<StrategyGroup> {
        std::string text() const override { return model ? model->title() : G::lang().t("strategy.formation.new"); }
    };

    class VStrategyItem : public VModelTab<Strategy> {
        void show(const Ref<Strategy>& play) override
        {
            VModelTab::show(play);
            // A play that is off has a disabled tab unless it is selected. The tab for a new play
            // stays enabled.
            setEnabled(!play || play->enabled || selected());
        }
        std::string text() const override { return model ? model->name : G::lang().t("strategy.action.new"); }
        const char* icon() const override
        {
            if (!model)
                return "icon_black_edit";
            // Where the play can be switched, the icon serves as its checkbox, and tapStrategy
            // handles taps on it.
            if (canSwitch(*model))
                return model->enabled ? "check_checked" : "check_unchecked";
            return VModelTab::icon();
        }
    };

}

void VStrategyAdvanced::init()
{
    VPage::init();
    addPlate();
    auto& theme = G::theme();
    const Lang& lang = G::lang();
    for (auto& separator : _separators)
        separator = add<Image>(theme.texture("tabset_divider"));
    const auto addTitle = [&](const char* key) {
        const auto text = put(createLeft(theme.textSettingsWhite));
        text->setText(lang.t(key));
        text->setWidth(LIST_WIDTH);
        return text;
    };
    _groupsTitle = addTitle("strategy.formation.title");
    _groupList = put(theme.createVerticalTabset(InfiniteContainer::rowsOf<VStrategyGroupItem>()));
    _groupList->setName("plans");
    _groupList->signalChange.listen(life(), [this] { selectGroup(); });
    _strategiesTitle = addTitle("strategy.action.title");
    _strategyList = put(theme.createVerticalTabset(InfiniteContainer::rowsOf<VStrategyItem>()));
    _strategyList->setName("plays");
    // A change of the selection shows the play, while a click also decides whether the checkbox
    // was meant.
    _strategyList->signalChange.listen(life(), [this] { showSelected(); });
    _strategyList->signalClick.listen(life(), [this] { tapStrategy(); });
    _press = make<TouchListener>(_strategyList.get());
    _enableAll = put(theme.createCheckbox(lang.t("strategy.action.enableAll")));
    _enableAll->setW(LIST_WIDTH);
    _enableAll->signalToggled.listen(life(), [this] { enableAll(); });

    _settings = add<VStrategySettings>();
    // Saves soon after each change, and not only when the page closes, since a match may begin before.
    _settings->changedFn = [this] { _saving = delayedCall(life(), BEFORE_SAVING, [this] { save(); }); };
    _details = add<VStrategyDetails>();
    _help = put(theme.createButtonHelp());
    _help->setName("help");
    // Without a plan, there is nothing to change yet.
    for (auto* const part : each(_enableAll, _settings, _details))
        part->setVisible(false);
}

void VStrategyAdvanced::setup(const Data& data)
{
    data.groups.applyTo(_groups);
    data.selectedGroup.applyTo(_selectedGroup);
    data.createGroupFn.applyTo(_createGroupFn);
    data.createStrategyFn.applyTo(_createStrategyFn);
    data.checkStrategyFn.applyTo(_checkStrategyFn);
    // The buttons for these lie in the details and the settings, so the functions are handed
    // straight on to them.
    data.deleteStrategyFn.applyTo(_details->deleteFn);
    data.deleteGroupFn.applyTo(_settings->deleteFn);
    data.editStrategyFn.applyTo(_details->editFn);
    data.cloneStrategyFn.applyTo(_details->cloneFn);
    data.resetFn.applyTo(_settings->resetFn);
    data.saveFn.applyTo(_saveFn);
    data.helpFn.applyTo(_help->click);
    if (_groups.empty())
        return;

    // The selected plan may be gone from a new list, for example after it was deleted.
    if (!std::ranges::count(_groups, _selectedGroup)) {
        const auto enabled = std::ranges::find(_groups, true, [](const auto& group) { return group->enabled; });
        _selectedGroup = enabled == _groups.end() ? _groups.front() : *enabled;
    }
    InfiniteContainer::Items tabs(_groups.begin(), _groups.end());
    tabs.push_back(nullptr);
    _groupList->setItems(std::move(tabs));
    const int index = int(std::ranges::find(_groups, _selectedGroup) - _groups.begin());
    // A changed index leads through signalChange to selectGroup, which fills the rest of the page.
    _groupList->setSelectedIndex(index);
    _groupList->centerAt(index);
}

void VStrategyAdvanced::selectGroup()
{
    // Comes first, so that changes to the plan being left don't wait for the delayed call.
    save();
    const auto index = std::size_t(_groupList->selectedIndex());
    // The tab for a new plan follows the last one: with 3 plans it has index 3. The selected plan
    // is kept meanwhile.
    if (index >= _groups.size())
        return void(_createGroupFn());
    _selectedGroup = _groups[index];
    // Reset before showStrategies, which selects the play at this index.
    _selectedStrategyIndex = 0;
    _settings->scrollToStart();
    showStrategies();
    // A reloaded plan gets its plays one by one, so the list is updated once, afterwards.
    _onGroup = _selectedGroup->signalUpdated.listen(
        life(), [this] { _refresh = delayedCall(life(), 0ms, [this] { showStrategies(); }); });
}

static Ref<Strategy> createOptionsStrategy(const Ref<StrategyGroup>& group)
{
    // This entry exists only for the list and isn't added to the plan. It is made anew each time
    // the plays are shown.
    const auto settings = make<Strategy>();
    settings->type = Strategy::TYPE_OPTIONS;
    settings->name = G::lang().t("strategy.type.settings");
    // Otherwise VStrategyItem would disable the tab while it isn't selected.
    settings->enabled = true;
    settings->editable = group->editable;
    settings->group = group;
    return settings;
}

void VStrategyAdvanced::showStrategies()
{
    auto& plays = _strategies;
    // A copy, so that the entries added below don't get into the plan itself.
    plays = _selectedGroup->strategies;
    // With index 1, the plays A, B, C become A, settings, B, C. In a plan without plays, the
    // settings come first.
    if (SETTINGS_INDEX >= 0)
        plays.insert(
            plays.begin() + std::min(SETTINGS_INDEX, int(plays.size())), createOptionsStrategy(_selectedGroup));
    // Done before the null item is added, so that the selection can't slip onto it and ask for a
    // new play. If the last of 4 entries was selected and one is deleted, index 3 becomes 2.
    _selectedStrategyIndex = std::min(_selectedStrategyIndex, int(plays.size()) - 1);
    if (_selectedGroup->editable)
        plays.push_back(nullptr);
    _strategyList->setSelectedIndex(-1); // so that the selected play is shown anew
    _strategyList->exchangeItems({ plays.begin(), plays.end() });
    _strategyList->setSelectedIndex(_selectedStrategyIndex);
    placeEnableAll();
    showAllEnabled();
}

void VStrategyAdvanced::showSelected()
{
    const int index = _strategyList->selectedIndex();
    // showStrategies sets -1 for a moment, and then there is nothing to show.
    if (index < 0)
        return;
    const auto play = _strategies[std::size_t(index)];
    if (!play)
        return _createStrategyFn(_selectedGroup);
    // Both lie in the same room, so just one of them is visible.
    _settings->setVisible(play->isOptions());
    _details->setVisible(!play->isOptions());
    if (play->isOptions())
        _settings->show(_selectedGroup, canDelete(*play));
    else
        _details->show(play, canDelete(*play));
}

// A club's only plan can't be deleted, and neither can the only play of that plan.
bool VStrategyAdvanced::canDelete(const Strategy& play) const
{
    // Deleting the base, the settings or the last play counts as deleting the plan, which needs a
    // second plan to remain. In a sole plan with a base and two plays, the plays can be deleted
    // but the base can't.
    const bool takesPlan = play.isOptions() || play.isBase() || _selectedGroup->strategies.size() == 1;
    return play.editable && !(takesPlan && _groups.size() == 1);
}

void VStrategyAdvanced::tapStrategy()
{
    const int index = _strategyList->selectedIndex();
    const auto play = index < 0 ? nullptr : _strategies[std::size_t(index)];
    if (!play)
        return;
    // The left end of a tab, as wide as the setting's h, counts as the checkbox. A tap further
    // right, or on a play that can't be switched, really selects the play, and its index is
    // remembered.
    if (_press->startPoint().x > G::theme().buttonSettingVTab->h || !canSwitch(*play)) {
        _selectedStrategyIndex = index;
        return;
    }
    _checkStrategyFn(play, !play->enabled);
    // The tap has already moved the selection of the list, so it goes back to the remembered play.
    _strategyList->setSelectedIndex(_selectedStrategyIndex);
    showAllEnabled();
}

void VStrategyAdvanced::showAllEnabled()
{
    _enableAll->setVisible(_selectedGroup->editable);
    // Reads the plan's own plays, without the settings entry. For a plan without plays, the box is
    // checked.
    _enableAll->setSelected(
        std::ranges::all_of(_selectedGroup->strategies, [](const auto& play) { return play->enabled; }));
}

void VStrategyAdvanced::enableAll()
{
    // Loops over a copy, since the callback may change the plan's list. The box already has its
    // new state here.
    for (const auto& play : std::vector(_selectedGroup->strategies))
        _checkStrategyFn(play, _enableAll->selected());
}

// Settings that the server refuses stay changed, and are sent again the next time.
void VStrategyAdvanced::save()
{
    // This save covers the pending one, which would otherwise run again later.
    _saving.end();
    // The copy keeps the loop valid if the callback leads to setup and new plans.
    for (const auto& group : Groups(_groups))
        if (group->isChanged())
            _saveFn(group);
}

void VStrategyAdvanced::afterHide()
{
    // Doesn't wait for the pause after the last change to run out.
    save();
    VPage::afterHide();
}

void VStrategyAdvanced::placeEnableAll()
{
    // Follows the last tab of a short list, but stays below the visible part of a long one. With y
    // 50, height 400 and content 120, the box is two gaps below 170.
    _enableAll->setY(_strategyList->y() + std::min(_strategyList->h(), _strategyList->contentH()) + 2 * G::theme().gap);
}

void VStrategyAdvanced::layOut(Room inner)
{
    const double gap = G::theme().gap;
    Room plans = inner.takeLeft(LIST_WIDTH, 3 * gap), plays = inner.takeLeft(LIST_WIDTH, 3 * gap);
    for (std::size_t i = 0; i < _separators.size(); ++i) {
        _separators[i]->setPosition((i ? plays : plans).right() + SEPARATOR_GAP, inner.y);
        _separators[i]->setHeight(inner.height);
    }
    ui::place(*_groupsTitle, plans.takeTop(_groupsTitle->height(), gap));
    ui::place(*_help, plans.takeBottom(_help->h(), gap));
    fill(*_groupList, plans);

    ui::place(*_strategiesTitle, plays.takeTop(_strategiesTitle->height(), gap));
    // Keeps room free for the box, so that a full list doesn't cover it.
    plays.takeBottom(_enableAll->h(), gap);
    fill(*_strategyList, plays);
    _enableAll->setX(plays.x);
    // Needs the final place and height of the list, so it comes after fill.
    placeEnableAll();

    fill(*_details, inner);
    // The details have taken the full height by now; only the settings start a gap lower.
    inner.takeTop(gap);
    fill(*_settings, inner);
}

}
