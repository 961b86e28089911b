/*
 * Shows one letter as a header, a body and a reply button, stacked from top to bottom. setup()
 * fills in the texts and hides what the letter lacks; then setW() computes the whole layout, since
 * the height follows from the width and the texts.
 */
#include "society/inbox/VMiniGameInboxMessage.h"

#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "ui/Button.h"

#include <algorithm>

namespace society {

void VMiniGameInboxMessage::addReply(Ref<Button> button)
{
    _reply = put(std::move(button));
    // Letter and callback are read at the click, so a later setup() takes effect. If the callback
    // gives no promise, the button gets one that is already resolved.
    _reply->click = [this] { return _replyFn(_message).value_or(resolvedWith()); };
}

void VMiniGameInboxMessage::setup(const Data& data)
{
    data.message.applyTo(_message);
    data.replyFn.applyTo(_replyFn);
    const auto& lang = game.lang;
    std::vector<std::string> recipients;
    for (const auto& recipient : _message->to)
        recipients.push_back(recipient->name);
    _from->setVisible(bool(_message->from));
    _from->setText(lang.t("lib.inbox.from") + (_message->from ? _message->from->name : ""));
    _to->setVisible(!recipients.empty());
    _to->setText(lang.t("lib.inbox.to") + StringUtils::join(recipients));
    _details->setText(lang.t("lib.inbox.date") + TimeUtils::date(_message->date));
    _title->setText(_message->title());
    _text->setText(_message->text());
    _reply->setVisible(bool(_message->from));
    // The width is the same, but new texts and hidden lines change the heights.
    setW(w());
}

void VMiniGameInboxMessage::setW(double w)
{
    VMiniGameView::setW(w);
    const auto& header = spacingHeader;
    // The date goes first, because its left edge limits the line beside it.
    _details->setPosition(w - header.paddingR - _details->width(), header.paddingT);
    double y = header.paddingT;
    // Hidden lines take no space, so for a letter without a sender the next visible line moves up
    // beside the date. With a width of 500, paddings of 20, a date 100 wide and a gapH of 10, the
    // first line is 350 wide and the others 460.
    for (const auto& line : { _from, _to, _title }) {
        if (!line->visible())
            continue;
        // The first line is beside the date.
        const double right = y == header.paddingT ? _details->x() - header.gapH : w - header.paddingR;
        line->setPosition(header.paddingL, y);
        // Set the width before reading the height below, as wrapping depends on it. The minimum
        // keeps the width positive in a very narrow view.
        line->setWidth(std::max(1.0, right - header.paddingL));
        y += line->height() + header.gapV;
    }
    // Takes back the gap that the loop added after the last line.
    const double headerHeight = y - header.gapV + header.paddingB;
    setWidth(*_headerBackground, w);
    setHeight(*_headerBackground, headerHeight);

    _text->setPosition(spacingBody.paddingL, headerHeight + spacingBody.paddingT);
    _text->setWidth(std::max(1.0, w - spacingBody.paddingH()));
    const double bodyHeight = _text->height() + spacingBody.paddingV();
    _bodyBackground->setY(headerHeight);
    setWidth(*_bodyBackground, w);
    setHeight(*_bodyBackground, bodyHeight);

    _reply->setPosition(w - _reply->w(), headerHeight + bodyHeight + spacingFooter.marginT);
    // Without a reply button the view ends where the button would begin, so marginT still counts.
    setH(_reply->visible() ? _reply->y() + _reply->h() : _reply->y());
}

}
