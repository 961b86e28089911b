/*
 * Fills the options dialog and carries out what its controls ask for. createOptions() takes a bare
 * dialog from the theme and passes it through the add methods, several of which add nothing when
 * their feature is unavailable. The callbacks look up the game's parts when they run. Sound,
 * language and message choices change the game's state and then start a save. Longer actions are
 * coroutines, in which a declined showConfirm() arrives as a failure and so ends the action at
 * that point. Language, logout and reset finish with a reboot.
 */
#include "core/StringUtils.h"
#include "framework/Member.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameAuthentificatorDesktop.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGamePush.h"
#include "framework/MiniGameServer.h"
#include "framework/MiniGameSound.h"
#include "framework/MiniGameTheme.h"
#include "framework/MiniGameUI.h"
#include "framework/view/VMiniGameOptionsDialog.h"
#include "framework/view/VMiniGameOptionsGroup.h"
#include "runtime/Text.h"
#include "services/ExternalAPI.h"
#include "services/apple/AppleSignInAPI.h"
#include "services/device/DeviceAPIAir.h"
#include "services/facebook/FacebookAPI.h"
#include "services/gamecenter/GameCenterAPI.h"
#include "services/privacy/PrivacyAPI.h"
#include "services/push/PushAPI.h"
#include "ui/ButtonToggle.h"
#include "ui/Select.h"

#include <algorithm>

// The options dialog, group by group.
namespace framework {

// Passed as enableDelay to the confirmations whose consequences are the gravest.
constexpr Millis RESET_DELAY = 2s, SHORTCUT_DELAY = 3s;

using Controls = std::vector<Ref<Container>>;

// With `all` false, the dialog is returned just as the theme creates it. Sound, push and message
// controls go into the same settings group, in the order of these calls.
Ref<VMiniGameOptionsDialog> MiniGameUI::createOptions(bool all)
{
    const auto dialog = theme().createOptionsDialog();
    if (!all)
        return dialog;
    addSaveOptions(*dialog, game.options.loginServiceGameCenterEnabled, game.options.loginServiceFacebookEnabled);
    addLangOptions(*dialog);
    addSoundOptions(*dialog);
    addPushOptions(*dialog);
    addMessagingOptions(*dialog);
    addSupportOptions(*dialog);
    addLegalOptions(*dialog);
    if (game.isTestingAllowed()) {
        addTestingOptions(*dialog);
        addResetOptions(*dialog);
    }
    return dialog;
}

// While root() is null, the result is a promise that is already resolved, so callers can wait for
// it in either case.
Promise<> MiniGameUI::showOptions(bool all) { return root() ? showDialog(createOptions(all), true) : resolvedWith(); }

// Adds a toggle for each login service that can be used here. A toggle is given a pair of member
// pointers, one to link and one to unlink, so a single click handler serves all services.
void MiniGameUI::addSaveOptions(VMiniGameOptionsDialog& dialog, bool gamecenter, bool facebook)
{
    using Link = Promise<> (MiniGameAuthentificator::*)(bool force);
    using Unlink = Promise<> (MiniGameAuthentificator::*)();
    auto& external = game.external();
    const auto& me = *game.member->me;
    Controls toggles;
    const auto add = [&](const std::string& type, bool linked, Link link, Unlink unlink) {
        const auto toggle = theme().createOptionsLinkButtonToggle(type);
        toggle->setSelected(linked);
        toggle->enableSecureClick();
        // The toggle is held as a plain pointer, because a Ref in its own callback would make it
        // keep itself alive.
        toggle->click = [this, link, unlink, toggled = toggle.get()] {
            auto& services = *game.server->authentificator;
            // The toggle has already changed when this runs, so selected() is the wanted state:
            // switching Facebook on gives true and calls linkFacebook(true), switching it off
            // gives false and calls unlinkFacebook().
            const bool selected = toggled->selected();
            const auto change = selected ? (services.*link)(true) : (services.*unlink)();
            // The dialog may be gone by now: the questions about links close it.
            return change.otherwise(life(), [this, toggled = Ref(toggled), selected](const Failure& failure) {
                game.errors->handleError(failure);
                // The Ref keeps the object in memory until the answer comes, but it may have been
                // disposed meanwhile. Otherwise it returns to the state before the click: after a
                // failed link, `selected` is true and the toggle is set to false.
                if (!toggled->disposed())
                    toggled->setSelected(!selected);
            });
        };
        toggles.push_back(toggle);
    };
    using Services = MiniGameAuthentificator;
    // Game Center's state comes from the service's own connection, while the other two are judged
    // by the ids stored with the member.
    if (gamecenter && external.gamecenter->isAvailable())
        add(external.gamecenter->type(), external.gamecenter->isConnected(), &Services::linkGamecenter,
            &Services::unlinkGamecenter);
    if (facebook && external.facebook->isAvailable() && !game.config["inFacebook"])
        add("facebook", !me.facebookId.empty(), &Services::linkFacebook, &Services::unlinkFacebook);
    // Depends on the `facebook` parameter too, so passing false removes both toggles. The
    // inFacebook setting removes only the Facebook one.
    if (facebook && external.appleSignIn->isAvailable())
        add("appleSignIn", !me.appleSignInId.empty(), &Services::appleSignIn, &Services::appleSignOut);
    if (!toggles.empty())
        dialog.groupOf(dialog.saveGroup).addOptions(toggles);
}

void MiniGameUI::addLangOptions(VMiniGameOptionsDialog& dialog)
{
    // A copy, since sorting must not reorder the languages in the game's options.
    auto codes = game.options.languages;
    if (codes.size() < 2)
        return;
    const auto nameOf = [this](const std::string& code) { return game.lang.t("lib.languages." + code); };
    // Sorts by the displayed names, not the codes, and ignores case: "deutsch" comes before
    // "English", although a plain comparison would put the capital first.
    std::ranges::sort(codes, {}, [&](const auto& code) { return toLower(nameOf(toLower(code))); });

    const auto select = theme().createSelect();
    select->setFormatText([nameOf](const Value& code) { return nameOf(code.toText()); });
    select->setValues({ codes.begin(), codes.end() });
    select->setValue(game.lang.language());
    select->signalChanged.listen(select->life(), [this, chosen = select.get()] {
        auto& me = *game.member->me;
        const auto language = chosen->value().toText();
        // Choosing the present language again must not cause a save and a reboot.
        if (language == game.lang.language())
            return;
        me.language = language;
        me.data.set("language", language);
        game.save().silent();
        // Comes last, because the reboot disposes the running game, whose member and save() are
        // needed above.
        game.booter->reboot();
    });
    dialog.groupOf(dialog.profileGroup).addRow(select);
}

// `fx` and `bg` decide which of the two switches are offered; with both false, the settings group
// isn't even requested.
void MiniGameUI::addSoundOptions(VMiniGameOptionsDialog& dialog, bool fx, bool bg)
{
    auto& sounds = *game.sounds;
    Controls toggles;
    // `change` is the setter that belongs to the switch. It is called with the toggle's new state
    // before the save, so that the save includes it.
    const auto add = [&](const char* text, bool enabled, void (MiniGameSound::*change)(bool)) {
        const auto toggle = theme().createButtonToggle(game.lang.t(text));
        toggle->setSelected(enabled);
        toggle->click = [this, change, toggled = toggle.get()] {
            ((*game.sounds).*change)(toggled->selected());
            game.save().silent();
        };
        toggles.push_back(toggle);
    };
    if (fx)
        add("lib.options.sound.fx", sounds.fxEnabled(), &MiniGameSound::setFxEnabled);
    if (bg)
        add("lib.options.sound.bg", sounds.bgEnabled(), &MiniGameSound::setBgEnabled);
    if (!toggles.empty())
        dialog.groupOf(dialog.settingsGroup).addOptions(toggles);
}

void MiniGameUI::addPushOptions(VMiniGameOptionsDialog& dialog)
{
    const auto& service = *game.external().push;
    if (!service.isAvailable() || !service.canBeDisabledInApp())
        return;
    const auto toggle
        = theme().createButtonToggle(game.lang.t("lib.options.push.disabled"), game.lang.t("lib.options.push.enabled"));
    // Shown as on only if the game wants notifications and the service hasn't been refused them:
    // enabled but refused appears as off.
    toggle->setSelected(game.push->enabled() && !service.isRefused());
    toggle->click = [this, toggled = toggle.get()] { game.push->setEnabled(toggled->selected()); };
    dialog.groupOf(dialog.settingsGroup).addOption(toggle);
}

void MiniGameUI::addMessagingOptions(VMiniGameOptionsDialog& dialog)
{
    if (!game.options.messagesEnabled)
        return;
    const auto select = theme().createSelect();
    select->setFormatText([this](const Value& from) { return game.lang.t("lib.options.messages." + from.toText()); });
    select->setValues({ "guild", "all" });
    // A member who has never chosen has no flag, which counts as false and selects "guild".
    select->setValue(game.member->me->data["messagesAllowed"].flag(false) ? "all" : "guild");
    select->signalChanged.listen(select->life(), [this, chosen = select.get()] {
        // Stored as a flag, not as the selected text: "all" becomes true and "guild" false,
        // matching how it is read above.
        game.member->me->data.set("messagesAllowed", chosen->value() == Value("all"));
        game.save().silent();
    });
    dialog.groupOf(dialog.settingsGroup).addRow(select);
}

// The support button needs only its parameter. The fan page and the forum also need their address
// in the config, so `forum` true without forumUrl adds nothing.
void MiniGameUI::addSupportOptions(VMiniGameOptionsDialog& dialog, bool support, bool facebook, bool forum)
{
    Controls buttons;
    const auto add = [&](const char* text, Action click) {
        const auto button = theme().createOptionsButton(game.lang.t(text));
        button->click = std::move(click);
        button->enableSecureClick();
        buttons.push_back(button);
    };
    if (support)
        add("lib.general.support", [this] { game.goSupport(); });
    if (facebook && game.config["fbPageUrl"])
        add("lib.fb.fanpage", [this] { game.goUrl(game.config["fbPageUrl"].toText()); });
    if (forum && game.config["forumUrl"])
        add("lib.general.forum", [this] { game.goForum(); });
    if (!buttons.empty())
        dialog.groupOf(dialog.supportGroup).addOptions(buttons);
}

void MiniGameUI::addLegalOptions(VMiniGameOptionsDialog& dialog)
{
    // The click handler keeps `key` and `page` as bare pointers, so they must be string literals
    // or live as long as the button.
    const auto link = [this](const char* text, const char* key, const char* page) {
        const auto button = theme().createOptionsButton(game.lang.t(text));
        button->click = [this, key, page] {
            const auto& url = game.config[key];
            // An address in the config takes precedence. Without ppUrl, for example, the privacy
            // button opens the privacy service's site followed by "/policy.php".
            game.goUrl(url ? url.toText() : game.external().privacy->site + page);
        };
        return button;
    };
    dialog.groupOf(dialog.legalGroup)
        .addOptions({ link("lib.privacy.tou.button", "tosUrl", "/tou.php"),
            link("lib.privacy.pp.button", "ppUrl", "/policy.php") });
}

// Unlike resetAccount(), this asks for no confirmation and leaves the device linked. The loading
// modal stays up until the reboot replaces the game.
static Promise<> logOut(MiniGameUI& ui)
{
    ui.showLoadingModal();
    ui.game.member->reset();
    co_await ui.game.booter->reboot();
}

// Both confirmations must be accepted in turn; declining either ends the coroutine before anything
// is created.
static Promise<> createLoginShortcut(MiniGameUI& ui)
{
    constexpr std::size_t LONGEST_NAME = 15;
    co_await ui.showConfirm(ui.game.lang.t("lib.login.shortcut.details"));
    co_await ui.showConfirm(ui.game.lang.t("lib.login.shortcut.warning"), { .enableDelay = SHORTCUT_DELAY });
    const auto& me = *ui.game.member->me;
    // The cast is unchecked. It holds because addResetOptions() offers this action only after
    // testing the device's type.
    co_await static_cast<DeviceAPIAir&>(*ui.game.external().device)
        .createLoginShortcut(StringUtils::truncate(me.pseudo, LONGEST_NAME), me.memberId, me.c);
    co_await ui.showAlert(ui.game.lang.t("lib.login.shortcut.done"));
}

// Unlinks the device first, since this is the step whose failure stops the reset. The member and
// the logins are then still untouched, and the player can go on once the modal is hidden.
static Promise<> resetAccount(MiniGameUI& ui)
{
    co_await ui.showConfirm(ui.game.lang.t("lib.login.resetConfirm"), { .enableDelay = RESET_DELAY });
    ui.showLoadingModal();
    try {
        co_await ui.game.server->authentificator->unlinkDevice();
    } catch (const Failure& failure) {
        ui.hideLoadingModal();
        ui.game.errors->handleError(failure);
        co_return;
    }
    auto& external = ui.game.external();
    external.facebook->logout();
    // Not waited for, and its failure is ignored, so Game Center can't hold up the reset.
    external.gamecenter->logout().silent();
    ui.game.member->reset();
    co_await ui.game.booter->reboot();
}

void MiniGameUI::addResetOptions(VMiniGameOptionsDialog& dialog)
{
    const auto group = theme().createOptionsGroup();
    dialog.addGroup(group);
    const auto add = [&](std::string_view key, std::string_view usual, const Action& action) {
        group->addOption(theme().createOptionsButton(game.lang.st(usual, key)), action);
    };
    // The casts serve only as tests. Logging out is offered with the desktop authentificator, and
    // the shortcut additionally needs a DeviceAPIAir.
    if (dynamic_cast<const MiniGameAuthentificatorDesktop*>(game.server->authentificator.get())) {
        add("lib.login.logout", "Log out", [this] { return logOut(*this); });
        if (dynamic_cast<const DeviceAPIAir*>(&*game.external().device))
            add("lib.login.shortcut.create", "Create Login Shortcut", [this] { return createLoginShortcut(*this); });
    }
    add("lib.login.reset", "Start over", [this] { return resetAccount(*this); });
}

}
