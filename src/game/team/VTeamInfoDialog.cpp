/*
 * Lets the manager edit the name and country of a club and save them. init() builds the controls,
 * and setup() then fills them and brings the callbacks, so it must run before a country is chosen
 * or anything is saved. Until then the edits live outside of the club: the name in the input, the
 * country in _country. save() writes both into the club and passes it to _saveFn.
 */
#include "game/team/VTeamInfoDialog.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/country/VFlag.h"
#include "game/team/Team.h"
#include "game/view/createLeft.h"
#include "runtime/Text.h"
#include "ui/Button.h"

namespace game {

static Ref<Text> createTitle(const std::string& text)
{
    const auto title = createLeft(G::theme().textSettingsWhiteSmall);
    title->setText(G::lang().t(text));
    return title;
}

void VTeamInfoDialog::init()
{
    VDialog::init();
    auto& theme = G::theme();
    title->setText(G::lang().t("team.me"));
    close->setVisible(false);
    settings.isCloseableOutside = false;

    _connect = put(theme.createButton(G::lang().t("lib.login.signin")));
    _connect->setW(Theme::buttonMediumW);

    _nameTitle = put(createTitle("team.carac.name"));
    _name = put(theme.createTextInput());
    _name->setName("name");
    _name->setMaxChars(int(C::INPUT_MAXCHARS()["teamName"].number(0)));
    _name->setPlaceHolder(G::lang().t("team.carac.name"));
    _name->signalChange.listen(life(), [this] { onChange(); });
    _name->signalFocus.listen(life(), [this] { _name->inputText.selectAll(); });
    // Trimmed only when the input loses the focus. Doing so on each change would remove the space
    // just typed between two words.
    _name->signalBlur.listen(life(), [this] {
        _name->setText(std::string(trim(_name->text())));
        onChange();
    });

    _countryTitle = createTitle("team.carac.country");
    _flag = make<VFlag>();
    _countryButton = theme.createButtonSelect(" ");
    _countryButton->addIcon(_flag);
    _countryButton->click = [this] {
        // Without a Promise there is no choice to wait for, and the country stays as it is.
        if (const auto choice = _selectCountryFn(_country))
            choice->then(shown(), [this](const std::string& chosen) { setCountry(chosen); });
    };
    // Without flags, the parts for the country still exist but have no parent. setCountry() can
    // thus use them in either case, and the club keeps the country it came with.
    if (!VFlag::NO_FLAGS) {
        addChild(_countryTitle);
        addChild(_countryButton);
    }

    _save = theme.createButtonMain(G::lang().t("lib.general.ok"));
    _save->addTag(theme.createIconLabelBlack(theme.texture("icon_small_premium")));
    _save->setW(Theme::buttonMediumW);
    _save->click = [this] { return save(); };
    addButton(_save);
}

void VTeamInfoDialog::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.selectCountryFn.applyTo(_selectCountryFn);
    data.saveFn.applyTo(_saveFn);
    // The callback itself is the click action, so its presence also decides whether the button is
    // visible.
    data.connectFn.applyTo(_connect->click);

    _connect->setVisible(bool(_connect->click));
    _name->setText(_team->name());
    onChange();
    setCountry(_team->country);
    _save->setTextTag(G::lang().number(_team->renamePrice));
    _save->tag()->setVisible(_team->renamePrice > 0);
}

// Spaces alone don't count as a name.
void VTeamInfoDialog::onChange() { _save->setEnabled(!trim(_name->text()).empty()); }

void VTeamInfoDialog::setCountry(const std::string& country)
{
    _country = country;
    _flag->setCountry(country);
    _countryButton->setTextLabel(C::countryName(country));
}

std::optional<Promise<>> VTeamInfoDialog::save()
{
    // If the name or the country is empty, the club stays untouched and no Promise is returned.
    // The state of the button depends on the name alone.
    if (_name->text().empty() || _country.empty())
        return {};
    _team->setName(_name->text());
    _team->country = _country;
    return _saveFn(_team);
}

void VTeamInfoDialog::layOut(Room inner)
{
    // The button to sign in is in the corner of the screen, outside of the dialog.
    const double gap = G::theme().gap;
    // The position is relative to the dialog, which is centred. On a screen 960 wide, a dialog of
    // 560 starts at 200, so x is gap - 200.
    _connect->setPosition(gap - half(G::theme().width() - w()), gap - half(G::theme().height() - h()));
    const auto parts = each(_nameTitle, _name, _countryTitle, _countryButton);
    double free = inner.height;
    // Parts without a parent aren't shown and mustn't count, or the others would sit too high.
    for (const auto* part : parts)
        free -= part->parent() ? part->layoutHeight() : 0;
    // Half of the free height goes above the parts to centre them: with 300 of room and parts of
    // 200 in all, 50 are skipped. The parts for the country come last, so when they aren't shown,
    // the room they take below moves nothing visible.
    inner.takeTop(half(free));
    for (auto* part : parts)
        spread(*part, inner.takeTop(part->layoutHeight()));
}

}
