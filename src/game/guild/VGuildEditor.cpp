/*
 * Edits a guild in a form beside the list of its members. The fields write straight into the guild
 * that setup() received, and the save button only calls the action it was given. In the other
 * direction, update() copies the guild into the fields, both from setup() and on the guild's
 * update signal. _form holds captions and fields in the order in which initForm() adds them, and
 * layOut() stacks them in that order.
 */
#include "game/guild/VGuildEditor.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/country/VFlag.h"
#include "game/guild/Guild.h"
#include "game/guild/VGuildTeamRightItem.h"
#include "game/view/VHeaderCurrency.h"
#include "game/view/createLeft.h"
#include "runtime/Text.h"
#include "ui/Tabs.h"

namespace game {

constexpr double FORM_WIDTH = 0.42; // part of the page's width
constexpr double POINTS_WIDTH = 140;
constexpr double GAP = 4, LEAST_DESCRIPTION = 60;
constexpr unsigned POINTS_STEP = 1000;

void VGuildEditor::init()
{
    VPage::init();
    addPlate();
    initForm();
    _divider = add<Image>(G::theme().texture("tabset_divider"));
    _list = put(G::theme().createTableOf<VGuildTeamRightItem>());
}

// The place in _form decides the place on the page, so a caption must be added just before its
// field.
Ref<Text> VGuildEditor::addCaption(const char* key)
{
    const auto text = put(createLeft(G::theme().textSettingsWhiteSmall));
    text->setText(G::lang().t(key));
    _form.push_back(text);
    return text;
}

void VGuildEditor::initForm()
{
    auto& theme = G::theme();
    const auto& lang = G::lang();
    const auto addField = [&](const Ref<Container>& field) { _form.push_back(put(field)); };
    // The pointer to a member lets one listener serve both the name and the description.
    const auto addInput = [&](const Ref<Input>& input, const char* maxChars, std::string Guild::* text) {
        input->setMaxChars(int(C::INPUT_MAXCHARS()[maxChars].number(0)));
        // The guild gets the trimmed text while the input keeps what was typed, so that a space
        // between two words can be entered: "Red " is stored as "Red". The lambda holds a plain
        // pointer, since a Ref inside the input's own listener could keep the input alive.
        input->signalChange.listen(life(), [this, input = input.get(), text] {
            if (_guild)
                (*_guild).*text = trim(input->text());
        });
        input->signalBlur.listen(life(), [input = input.get()] { input->setText(std::string(trim(input->text()))); });
        addField(input);
    };

    addCaption("guild.carac.name");
    _name = theme.createTextInput();
    _name->setName("guild-name");
    addInput(_name, "guildName", &Guild::name);

    const auto countryTitle = addCaption("guild.carac.country");
    _country = theme.createButtonSelect(" ");
    const auto flag = make<VFlag>();
    _flag = flag.get();
    _country->addIcon(flag);
    addField(_country);
    // layOut() skips hidden parts, so the other fields close up when there are no flags.
    for (auto* part : each(countryTitle, _country))
        part->setVisible(!VFlag::NO_FLAGS);

    addCaption("guild.carac.description");
    _description = theme.createTextArea();
    addInput(_description, "guildDescription", &Guild::description);

    addCaption("guild.carac.privacy");
    _privacy = make<Tabs>();
    for (const auto* key : { "guild.privacy.public", "guild.privacy.private" })
        _privacy->addTab(theme.createButtonTab(lang.t(key)));
    _privacy->signalTabChanged.listen(life(), [this] {
        // Tab 0 is the public one because the loop above adds it first. update() relies on the
        // same order.
        _guild->isPublic = _privacy->selectedIndex() == 0;
        showPoints();
    });
    addField(_privacy);

    _points = put(theme.createSlider());
    _points->signalChange.listen(life(), [this](double progress) {
        // Snaps to whole steps: 0.49 of a maximum of 25000 is 12250, which gives 12 steps or
        // 12000.
        _guild->pointsRequired = toUint(progress * _pointsRequiredMax / POINTS_STEP) * POINTS_STEP;
        showPoints();
    });
    _pointsText = add<VHeaderCurrency>("fans");
    _pointsText->badge().setVisible(false);

    _save = put(theme.createButtonMain(lang.t("guild.action.save")));
    _save->setW(Theme::buttonMediumW);
}

void VGuildEditor::setup(const Data& data)
{
    data.guild.applyTo(_guild);
    // The maximum has to be known before update() places the slider.
    data.pointsRequiredMax.applyTo(_pointsRequiredMax);
    data.countryFn.applyTo(_country->click);
    data.saveFn.applyTo(_save->click);
    data.selectTeamFn.applyTo(_list->select);
    _onGuild = _guild->signalUpdated.listen(life(), [this] { update(); });
    update();
}

// Updates all fields, except a text that the manager is editing.
void VGuildEditor::update()
{
    // Setting the stored, trimmed text during typing would swallow a space just entered.
    if (!_name->inputText.hasFocus())
        _name->setText(_guild->name);
    _country->setTextLabel(C::countryName(_guild->country));
    _flag->setCountry(_guild->country);
    if (!_description->inputText.hasFocus())
        _description->setText(_guild->description);
    _privacy->setSelectedIndex(_guild->isPublic ? 0 : 1);
    // The cast avoids an integer division, which would give 0 for 5000 of 20000 instead of 0.25. A
    // maximum of 0 puts the slider at its start.
    _points->setProgress(_pointsRequiredMax ? double(_guild->pointsRequired) / _pointsRequiredMax : 0);
    showPoints();
    _list->refill(_guild->teams);
}

// A private guild hides the slider but keeps its number, which shows again when the guild turns
// public.
void VGuildEditor::showPoints()
{
    _points->setVisible(_guild->isPublic);
    _pointsText->setVisible(_guild->isPublic);
    _pointsText->setTextLabel(G::lang().number(_guild->pointsRequired));
}

void VGuildEditor::cleanup()
{
    VPage::cleanup();
    _onGuild.end();
}

void VGuildEditor::layOut(Room inner)
{
    const double gap = G::theme().gap;
    Room form = inner.takeLeft(std::floor(inner.width * FORM_WIDTH), gap);
    _divider->setHeight(inner.height);
    ui::place(*_divider, inner.takeLeft(_divider->width(), gap));
    fill(*_list, inner);

    // Save button and slider row are taken from the bottom first, and the row is reserved even
    // while hidden, so switching the privacy doesn't move the fields.
    ui::place(*_save, form.takeBottom(_save->h(), gap), HorizontalAlign::Center);
    Room points = form.takeBottom(_pointsText->h(), gap);
    _pointsText->setW(POINTS_WIDTH);
    ui::place(*_pointsText, points.takeRight(POINTS_WIDTH, 2 * gap));
    spread(*_points, points);

    // The description fills the height that the other fields leave.
    double rest = form.height;
    // The description costs only its gap here. With a height of 400 and seven other visible parts
    // that add up to 200, eight gaps of 4 leave 168 for it.
    for (const auto& part : _form)
        if (part->visible())
            rest -= (part == _description ? 0 : part->layoutHeight()) + GAP;
    for (const auto& part : _form)
        if (part == _description)
            fill(*part, form.takeTop(std::max(LEAST_DESCRIPTION, rest), GAP));
        else if (part->visible())
            spread(*part, form.takeTop(part->layoutHeight(), GAP));
}

}
