/*
 * Builds the options dialog and opens the dialogs for language, country and premium confirmation.
 * Options are added from top to bottom, and some depend on the team, the display or the
 * configuration. The language dialog reports its choice when it closes, while the other two pass
 * it through a function that ask() supplies.
 */
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/view/VMiniGameOptionsDialog.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CSound.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/country/VCountrySelect.h"
#include "game/country/VFlag.h"
#include "game/country/VLangDialog.h"
#include "game/country/VLangItem.h"
#include "game/market/VPremiumConfirm.h"
#include "game/team/Team.h"
#include "ui/ButtonToggle.h"

namespace game {

constexpr double COUNTRY_DIALOG_W = 300, COUNTRY_DIALOG_H = 400;

// Gaps separate the groups of options.
Ref<VMiniGameOptionsDialog> CUI::createOptions(bool)
{
    // Passes false whatever the caller gave, as the parameter is ignored.
    const auto dialog = MiniGameUI::createOptions(false);
    // A button without a text or an action serves as the gap.
    const auto addGap = [&] { dialog->addOption(make<Button>()); };
    const auto addToggle = [&](const char* off, const char* on, bool enabled, Fn<void(bool)> change) {
        dialog->addOptionToggle(
            theme().createButtonToggle(game.lang.t(off), game.lang.t(on)), enabled, std::move(change));
    };

    addSaveOptions(*dialog);
    addGap();
    addLangOptions(*dialog);
    // A team whose country is still empty gets no option to rename it.
    if (const auto& team = cmain().team; team && !team->country.empty())
        dialog->addOption(theme().createOptionsButton(game.lang.t("team.action.rename")), [this] { changeTeamInfo(); });
    // The function is copied into the handler below, because this variable is gone by the time the
    // button is clicked.
    if (const auto showClubs = friendsFn())
        dialog->addOption(theme().createOptionsButton(game.lang.t("fb.friends.title")), [this, showClubs] {
            hideAllDialogs();
            return showClubs();
        });
    if (auto& display = *game.display; display.fullscreenAllowed()) {
        const auto toggle = theme().createButtonToggle(game.lang.t("lib.options.fullscreen"));
        // Holds a plain pointer to the toggle, so the listener below is bound to the toggle's
        // life.
        toggle->enableSecureClick();
        // The desktop may refuse the full screen, or start and end it by itself.
        const auto update = [&display, shown = toggle.get()] { shown->setSelected(display.fullscreen()); };
        display.signalResized.listen(toggle->life(), update);
        dialog->addOptionToggle(toggle, display.fullscreen(), [&display, update](bool fullscreen) {
            display.setFullscreen(fullscreen);
            // Reads the state back from the display, so the toggle doesn't show a full screen that
            // was refused. A change that takes effect later arrives through signalResized.
            update();
        });
    }
    addPushOptions(*dialog);
    if (game.config["sound"]) {
        // The handlers below keep this reference, so the sounds have to outlive the dialog.
        auto& sounds = *cmain().csounds;
        addGap();
        addToggle(
            "lib.options.sound.fxDisabled", "lib.options.sound.fxEnabled", sounds.fxEnabled(), [&sounds](bool enabled) {
                sounds.setFxEnabled(enabled);
                // Switching the effects on also has to start the background loop again.
                if (enabled)
                    sounds.playNeighborhoodLoop();
            });
        addToggle("options.sound.fxMatchDisabled", "options.sound.fxMatchEnabled", sounds.matchEnabled(),
            [&sounds](bool enabled) { sounds.setMatchEnabled(enabled); });
    }
    addGap();
    addSupportOptions(*dialog);
    addGap();
    addResetOptions(*dialog);
    // The footer fills the room below the list.
    dialog->footer->setSettings(G::theme().textSettingsWhiteSmall);
    // Matches the footer's height to the padding that the dialog keeps at its bottom.
    dialog->footer->setHeight(dialog->settings.paddingB);
    return dialog;
}

void CUI::addLangOptions(VMiniGameOptionsDialog& dialog)
{
    const auto& language = game.lang.language();
    const auto button = theme().createOptionsButton(game.lang.t("lib.languages." + language));
    const auto flag = make<VFlag>();
    // Flags belong to countries, so the language is first mapped to one.
    flag->setCountry(VLangItem::countryOf(language));
    button->addIcon(flag);
    dialog.addOption(button, [this] { return showLangSelect(); });
}

Promise<> CUI::showLangSelect()
{
    const auto dialog = theme().createDialog<VLangDialog>();
    dialog->setup({ .languages = game.options.languages, .selectedLang = game.lang.language() });
    theme().dialogAutoSize(*dialog);
    // Runs once, when the dialog closes. If the language is the same as before, nothing is saved
    // and the game isn't restarted.
    dialog->signalClosed.listenOnce(life(), [this, closed = dialog.get()] {
        auto& me = *game.member->me;
        if (closed->selectedLang == game.lang.language())
            return;
        // The language is written both to the field and to the member's data before save() is
        // called, so the new choice is what gets saved. The reboot comes last, to start the game
        // again in that language.
        me.language = closed->selectedLang;
        me.data.set("language", me.language);
        game.save().silent();
        game.booter->reboot();
    });
    return showDialog(dialog, true);
}

Promise<std::string> CUI::selectCountry(std::string country)
{
    std::vector<std::string> countries;
    // Converts the configured countries into a list of strings for the dialog.
    JSONUtils::setTypedValue(countries, C::COUNTRIES(), {});
    const auto dialog = getDialog<VCountrySelect>();
    dialog->isModal = true;
    // The lambda refers to local variables, so ask() has to call it before this method returns.
    // `choose` becomes the dialog's selectFn and receives the country as a string.
    return ask<std::string>(dialog, [&](auto choose) {
        dialog->setup({ .country = country, .countries = countries, .selectFn = choose });
        dialog->resize(COUNTRY_DIALOG_W, COUNTRY_DIALOG_H);
    });
}

Promise<> CUI::showPremiumConfirm(int premium, std::string action, Value data)
{
    const auto dialog = getDialog<VPremiumConfirm>();
    dialog->isModal = true;
    // Works like selectCountry(), but agreeing carries no value, so the promise has no result. The
    // caller learns just that the player has agreed.
    return ask(dialog, [&](auto agree) {
        dialog->setup({ .premium = premium, .action = action, .params = data, .clickFn = agree });
        // Sized after setup(), when the dialog has its contents.
        dialog->resize(promptDialogW, promptDialogH);
    });
}

}
