/*
 * Draws one chat message in a reusable list row. show() binds the row to a message and listens to
 * it; update() hides the parts, shows those that fit the message's type, and ends with setW(),
 * which stacks the visible parts and sets the row's height. Requests for heals that have been
 * answered fade and shrink to nothing, and the list is restacked along the way. The age text
 * renews itself by a timer.
 */
#include "game/guild/VChatMessageItem.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/guild/VChat.h"
#include "game/match/Match.h"
#include "game/team/Team.h"
#include "runtime/Tween.h"
#include "runtime/text/Characters.h"
#include "ui/Button.h"

#include <algorithm>

namespace game {

constexpr Color DIMMED = 0xAAAAAA, EVENT = 0x8FD92C;
constexpr double GIVE_WIDTH = 120;
constexpr Millis STAYS = 800ms, LEAVES = 500ms; // how long an answered request stays, and how long it fades

void VChatMessageItem::construct()
{
    InfiniteContainerItem::construct();
    auto& theme = G::theme();
    // Texts that wrap get their height from their content, which setW() relies on when it stacks
    // them.
    const auto create = [&](HorizontalAlign align, Color color, bool wraps) {
        auto settings = theme.textSettingsChat.aligned(align);
        if (wraps)
            settings.setAutoSizeV(true);
        const auto text = put(theme.createText(settings));
        text->setColor(color);
        return text;
    };
    _name = create(HorizontalAlign::Left, DIMMED, false);
    _time = create(HorizontalAlign::Right, DIMMED, false);
    _text = create(HorizontalAlign::Left, 0xFFFFFF, true);
    _play = put(theme.createButtonShort("", theme.texture("icon_black_play")));
    _play->centerIcon();
    _play->click = [this] { _chat.showMatch(_message); };
    _progress = put(theme.createProgressBarTraining());
    _progress->addLabel(theme.createTextWhiteSmall());
    _progress->resize(_progress->w(), _progress->h());
    _give = put(theme.createButtonShort(G::lang().t("guild.action.send"), theme.texture("icon_heals")));
    _give->alignRight = true;
    _give->setW(GIVE_WIDTH);
    _give->click = [this] { return _chat.sendHeal(_message); };
    _event = create(HorizontalAlign::Left, EVENT, true);
    _line = &add<Image>(theme.texture("chat_line"));
}

void VChatMessageItem::show(const Ref<ChatMessage>& message)
{
    // Whoever holds a button meant the message that stood here before.
    if (std::exchange(_message, message) != message)
        endTaps();
    // Replaces the listener for the previous message, so a reused row follows only the one it
    // shows now.
    _onMessage = _message->signalUpdated.listen(life(), [this] {
        // Only a visible row records the time, and only once, so later updates don't restart the
        // fade. It must be set before update(), which reads it to choose between fading and hiding
        // at once.
        if (visible() && _message->answered() && !isSet(_message->answeredTime))
            _message->answeredTime = TimeUtils::now();
        update();
        list()->restack();
    });
    update();
}

void VChatMessageItem::update()
{
    for (auto* part : each(_name, _text, _play, _progress, _give, _event))
        part->setVisible(false);
    // Set even for events, where the name stays hidden, because showEvent() reads it from here.
    _name->setText(_message->team ? _message->team->name() : "");
    showTime();
    const auto& type = _message->type;
    if (_message->isEvent())
        showEvent();
    else if (type == ChatMessage::TYPE_MATCH)
        showMatch();
    else if (type == ChatMessage::TYPE_HEALS)
        showHeals();
    else
        showText(_message->text);
    fadeOutAnsweredRequest();
    setW(w());
}

// Hides an answered request. If it was answered while visible, it fades out first.
void VChatMessageItem::fadeOutAnsweredRequest()
{
    // Ends a fade that may belong to the message shown before, as it would go on changing this
    // row's alpha.
    _fade.end();
    if (!_message->answered())
        return setAlpha(1);
    const double since = TimeUtils::now() - _message->answeredTime;
    // Time until the row is gone. Just answered, 1300 ms are left: alpha is 1, and the tween waits
    // 800 ms and runs for 500. After 1000 ms, 300 are left, so a row shown again resumes at alpha
    // 0.6 without delay. NaN gives 0, which hides the row immediately.
    const Millis left = std::isnan(since) ? 0ms : STAYS + LEAVES - Millis(since);
    setAlpha(std::clamp(left / LEAVES, 0.0, 1.0));
    if (alpha() > 0)
        _fade = Handle(tween(*this, std::min(left, LEAVES))
                .delay(std::max(left - LEAVES, Millis(0)))
                .ease(linear)
                .to(ALPHA, 0)
                .onUpdate([this] {
                    // The row's height depends on alpha, so it is computed again at each step, and
                    // the list closes the gap.
                    setW(w());
                    list()->restack();
                }));
}

void VChatMessageItem::showText(const std::string& text)
{
    _name->setVisible(true);
    _text->setVisible(true);
    _text->setText(text);
}

void VChatMessageItem::showEvent()
{
    const auto& lang = G::lang();
    _event->setVisible(true);
    // For events, the message's text is a key for a guild title, not something to display as it
    // is.
    _event->setText(lang.t("guild.message." + _message->type,
        { { "name", _name->text() }, { "title", lang.t("guild.title." + _message->text) } }));
}

void VChatMessageItem::showMatch()
{
    std::string text;
    // Without the match or one of its clubs, the text stays empty but the play button is still
    // shown.
    if (const auto& match = _message->match; match && match->dom && match->ext)
        text = isolated(match->dom->name()) + " " + toText(match->dom->score) + "-" + toText(match->ext->score) + " "
            + isolated(match->ext->name());
    showText(text);
    _play->setVisible(true);
}

void VChatMessageItem::showHeals()
{
    showText(G::lang().t("guild.message.heals"));
    _progress->setVisible(true);
    _progress->setProgress(_message->heals() / C::GUILD_MAX_HEALS());
    _progress->label()->setText(toText(_message->heals()) + "/" + toText(C::GUILD_MAX_HEALS()));
    // The manager's own request lists the names of the helpers where others show a button. That
    // button stays visible but disabled once the request is answered.
    const bool own = _message->team && _message->team->me;
    _give->setVisible(!own);
    _give->setEnabled(_message->canContribute());
    std::string names;
    for (const auto& team : _message->healsContributors)
        if (team)
            names += (names.empty() ? "" : ", ") + team->name();
    _event->setVisible(own && !names.empty());
    _event->setText(names);
}

void VChatMessageItem::showTime()
{
    const double age = _message->relativeTime();
    _time->setText(ChatMessage::timeString(age));
    // Each call schedules the next, after an hour if the message is older than that, otherwise
    // after a minute. Assigning _onTime replaces the pending call, so a reused row keeps a single
    // timer.
    _onTime = delayedCall(life(), Millis(-age > C::HOUR ? C::HOUR : C::MINUTE), [this] {
        showTime();
        // A longer or shorter age changes the room left for the name.
        setW(w());
    });
}

void VChatMessageItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    const double gap = half(G::theme().gap);
    // Widths come first, because the height of wrapped text depends on them. The name then gets
    // what the time leaves free on their common line.
    for (const auto& text : { _name, _time, _text, _event })
        text->setWidth(std::max(1.0, w));
    _name->setWidth(std::max(1.0, w - _time->textBounds().width - gap));
    double y = gap + _time->height();
    // Hidden parts take no space. The order here is the order from top to bottom, starting below
    // the line with name and time.
    for (auto* part : each(_text, _play, _progress, _give, _event))
        if (part->visible()) {
            part->setPosition(half(w - part->layoutWidth()), y);
            y += part->layoutHeight() + gap;
        }
    _name->setY(gap);
    _time->setY(gap);
    _line->setWidth(w);
    _line->setY(y);
    // Scaling by alpha lets a fading row shrink: one 80 high takes 40 at alpha 0.5, and none at 0.
    setH(alpha() * (y + _line->height()));
}

}
