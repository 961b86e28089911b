/*
 * Runs the guild chat panel, which shows either the chat or, without a guild, a notice. setup()
 * takes the club and the callbacks, and the club's signal leads to update(), which switches
 * between the two states. updateMessages() turns the messages round and hands them to a list with
 * pooled rows, which call back through showMatch() and sendHeal(). Two jump buttons are checked
 * again on each frame, because scrolling changes which requests are in view.
 */
#include "game/guild/VChat.h"

#include "core/Lang.h"
#include "framework/view/VMiniGameLoading.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "runtime/Text.h"
#include "runtime/Tween.h"
#include "runtime/display/Keyboard.h"
#include "ui/Button.h"
#include "ui/Layout.h"

#include <algorithm>
#include <ranges>

namespace game {

constexpr double NOTICE_WIDTH = 200, BACKGROUND_ALPHA = 0.9, INPUT_GAP = 4;
constexpr Millis JUMPS = 500ms;

void VChat::construct()
{
    SidePanel::construct();
    auto& theme = G::theme();
    setPadding(int(theme.gap));
    const auto background = make<Quad>(100, 100, 0);
    background->setAlpha(BACKGROUND_ALPHA);
    addBackground(background);

    _input = put(theme.createTextInput(0, 0, false));
    _input->setName("chat-text");
    _input->setPlaceHolder(G::lang().t("lib.inbox.write.message"));
    _input->setMaxChars(int(C::INPUT_MAXCHARS()["chatMessage"].number(0)));
    _input->signalKeyUp.listen(life(), [this](const KeyEvent& event) {
        if (event.code == Key::ENTER)
            send();
    });
    _send = createGreen("icon_black_edit");
    _send->setName("chat-send");
    _send->click = [this] { send(); };

    _list = add<ListOf<ChatMessage, InfiniteDynamicList>>(InfiniteDynamicList::only(_rows));
    _none = put(theme.createTextWhiteSmall());
    _none->setText(G::lang().t("guild.chat.none"));
    _none->setVisible(false);
    _requestAbove = createGreen("icon_black_up");
    _requestAbove->click = [this] { scrollToRequest(false); };
    _requestBelow = createGreen("icon_black_down");
    _requestBelow->click = [this] { scrollToRequest(true); };
    _frame = make<FrameListener>(this, [this](double) { updateJumps(); });

    _notice = &add<Container>();
    _noticePicture = &_notice->add<Image>(theme.texture("icon_black_locked"));
    auto settings = theme.textSettingsWhite;
    settings.setAutoSizeV(true);
    _noticeText = _notice->put(theme.createText(settings));
    _noticeText->setWidth(NOTICE_WIDTH);

    _border = &add<Image>(ScaleGridTexture(theme.texture("chat_close"), { 0, 2, 0, 100 }));
    _border->setVisible(false);
    const auto shut = theme.texture("chat_shut");
    addButton(theme.createButtonImage("", theme.texture("chat_open"), nullptr, nullptr, shut));
    button()->setName("chat");
}

Ref<Button> VChat::createGreen(const char* icon)
{
    auto& theme = G::theme();
    const auto made = put(theme.createButtonImage("", theme.texture("progress_bar_green")));
    made->addIconImage(theme.texture(icon));
    made->centerIcon();
    return made;
}

void VChat::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.hasClubhouseFn.applyTo(_hasClubhouseFn);
    data.sendFn.applyTo(_sendFn);
    data.showMatchFn.applyTo(_showMatchFn);
    data.sendHealFn.applyTo(_sendHealFn);
    // Assigning the handle replaces the subscription to the previous club. Without a club it
    // becomes an empty handle.
    _onTeam = _team ? _team->signalUpdated.listen(life(), [this] { update(); }) : Handle();
    update();
}

void VChat::update()
{
    const bool hasGuild = _team && _team->guild;
    _input->setVisible(hasGuild);
    _send->setVisible(hasGuild);
    _notice->setVisible(!hasGuild);
    if (hasGuild)
        return;
    // Drops the messages of a guild that the club has left. clear() also shows the "no messages"
    // text, which must not appear together with the notice, so that is hidden afterwards.
    clear();
    _none->setVisible(false);
    // Called without a test, unlike _sendFn, so the function has to be set before the panel is
    // updated without a guild.
    const bool canJoin = _hasClubhouseFn();
    _noticeText->setText(G::lang().t(canJoin ? "error.guild.noGuild" : "error.guild.noBuilding"));
    const auto atlas = C::buildingAtlas("guild", 1);
    const auto show = [this, atlas] {
        if (const auto picture = G::assets().getAtlasTexture(atlas, "guild_1")) {
            _noticePicture->setTexture(picture);
            _noticePicture->readjustSize();
        }
        layOut();
    };
    // The first call shows the picture at once if the atlas is already there, and lays out the new
    // text in any case. The second follows when loading is done, and lays out again because the
    // picture's size may have changed.
    show();
    G::assets().loadAtlas(atlas).then(life(), show).silent();
}

void VChat::updateMessages(const Messages& messages)
{
    _none->setVisible(messages.empty());
    // Compares references, not contents: the same messages in the same order leave the rows
    // untouched. Changes inside a message reach its row through signalUpdated instead.
    if (std::ranges::equal(messages, _messages | std::views::reverse))
        return;
    _messages.assign(messages.rbegin(), messages.rend());
    _list->refill(_messages);
}

// Sends the text. If that fails, the text returns to the input, behind other lines that have failed and before what is
// typed meanwhile.
void VChat::send()
{
    const std::string text(trim(_input->text()));
    // Emptied before the result is known, so that the manager can type the next line meanwhile.
    _input->setText("");
    if (text.empty() || !_sendFn)
        return;
    _sendFn(text).value_or(resolvedWith()).otherwise(life(), [this, text](const Failure&) {
        const auto shown = _input->text();
        // Finds where the returned lines end. If "hi" fails while "yo" is typed, the input becomes
        // "hi yo" and _unsent "hi " with its space. If "ok" fails next, the first 3 characters
        // match _unsent, which gives "hi ok yo". If the input no longer starts with _unsent,
        // because it was sent or edited, the old value is dropped and the text goes to the very
        // front.
        const auto end = shown.starts_with(_unsent) ? _unsent.size() : 0;
        _unsent = shown.substr(0, end) + text + " ";
        _input->setText(_unsent + shown.substr(end));
    });
}

// Goes through the rows from top to bottom. Each request above the view overwrites the one before,
// so the last and nearest remains. The first one below ends the search, as later rows lie deeper
// still. A request that sticks out at both ends counts as above.
std::optional<int> VChat::findRequest(bool down)
{
    std::optional<int> above;
    for (int at = 0; at < std::ssize(_messages); ++at) {
        if (!_messages[std::size_t(at)]->canContribute())
            continue;
        const double top = _list->getItemY(at) + _list->content().y();
        if (top < 0)
            above = at;
        else if (top + _list->getItemH(at) >= _list->h() + 1) // the list scrolls by whole pixels
            return down ? at : above;
    }
    return down ? std::nullopt : above;
}

void VChat::scrollToRequest(bool down)
{
    const auto request = findRequest(down);
    if (!request)
        return;
    // Going down, the request's bottom edge meets that of the list; going up, the top edges meet.
    // With a list 300 high and a request 60 high at 500, room is 240 and the target -260, so the
    // request then spans 240 to 300.
    const double room = down ? _list->h() - _list->getItemH(*request) : 0;
    _list->scrollTo(0, room - _list->getItemY(*request), JUMPS);
}

void VChat::updateJumps()
{
    // open() comes first, so a closed panel doesn't search its messages on each frame.
    _requestAbove->setVisible(open() && findRequest(false));
    _requestBelow->setVisible(open() && findRequest(true));
}

void VChat::showLoadingDelayed(Millis delay)
{
    // Keeping the handle lets hideLoading() cancel the call, so loading that ends within the delay
    // shows nothing. The modal is made on first use and then reused, and takes the panel's current
    // size each time.
    _loadingDelay = delayedCall(life(), delay, [this] {
        if (!_loading)
            _loading = put(G::theme().createLoadingModal());
        _loading->resize(w(), h());
        _loading->show();
    });
}

void VChat::hideLoading()
{
    _loadingDelay.end();
    if (_loading)
        _loading->hide();
}

void VChat::updateButton()
{
    // Both tests let this run before construct() has made the border and the button.
    if (button())
        button()->setSelected(open());
    if (_border)
        _border->setVisible(open());
}

void VChat::setW(double w)
{
    SidePanel::setW(w);
    layOut();
}

void VChat::setH(double h)
{
    SidePanel::setH(h);
    layOut();
}

void VChat::layOut()
{
    const double gap = G::theme().gap;
    _border->setX(w());
    _border->setHeight(h());
    // The order matters: the input's width follows from the button's position, the button's height
    // position from the input, and the list's top from the input's lower edge.
    _send->setX(innerR() - _send->w());
    _input->setPosition(innerL(), innerT() + 2 * gap);
    // The minimum of 1 keeps the sizes positive when the panel is narrower than its contents.
    _input->setW(std::max(1.0, _send->x() - INPUT_GAP - innerL()));
    _send->setY(_input->y() + half(_input->h() - _send->h()));
    const double top = _input->y() + _input->h() + gap;
    _list->setPosition(innerL(), top);
    _list->resize(std::max(1.0, innerW()), std::max(1.0, innerB() - top));
    _none->setPosition(_list->x(), top + gap);
    _none->setWidth(_list->w());
    _requestAbove->setPosition(innerR() - _requestAbove->w(), top);
    _requestBelow->setPosition(innerR() - _requestBelow->w(), innerB() - _requestBelow->h());

    // Has to run before the notice is centred, because its height depends on the arranged picture
    // and text.
    LayoutVertical(*_notice, gap, "center").update(true);
    _notice->setPosition(half(w() - NOTICE_WIDTH), half(h() - _notice->height()));
}

}
