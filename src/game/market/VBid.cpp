/*
 * Lets the manager choose a price within limits and sends it to bidFn. Typed text and the step
 * buttons both go through askFor(), which corrects the price and explains a correction, while
 * setup() renews the limits from the offer and the club's money. The bid button depends on two
 * things, whether bids are taken at all and whether a pause runs, and setTakesBids() combines
 * them. So whatever starts or ends a pause has to call it again.
 */
#include "game/market/VBid.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/Offer.h"
#include "game/team/Team.h"
#include "runtime/Tween.h"
#include "ui/Button.h"
#include "ui/Layout.h"

#include <algorithm>

namespace game {

constexpr double INPUT_WIDTH = 320, STEP_WIDTH = 134;
constexpr int STEPS = 4;
constexpr double HIGH_BID = 500; // in smallest steps
constexpr Millis NOTICE_STAYS = 1s;
// The second press of a double click must not bid again, for more.
constexpr Millis CLICK_LOCK = 500ms;

VBid::VBid(std::string currency, double smallestStep)
    : _currency(std::move(currency))
    , _smallestStep(smallestStep)
{
}

// Reduces typed text to whole digits. "1,234.50" loses ".50", as only two characters follow the
// point up to the last digit, and becomes "1234"; "1,234" has three there and keeps them all. Text
// without digits gives an empty string.
static std::string digits(std::string text)
{
    // A pasted price may have a fraction. Other separators have three digits behind them.
    const auto last = text.find_last_of("0123456789");
    if (const auto point = text.find_last_of(".,", last); point != text.npos && last - point < 3)
        text.erase(point);
    std::erase_if(text, [](char letter) { return letter < '0' || letter > '9'; });
    return text;
}

void VBid::construct()
{
    Container::construct();
    auto& theme = G::theme();
    _title = put(theme.createTextWhite());
    _title->setText(G::lang().t("auction.field.newOffer"));
    _input = put(theme.createTextInput(INPUT_WIDTH));
    _input->setName("offer");
    _input->signalFocus.listen(life(), [this] { _input->setText(digits(_input->text())); });
    _input->signalBlur.listen(life(), [this] { askFor(parseFloat(digits(_input->text()))); });
    _steps = add<Container>();
    double step = _smallestStep;
    for (int i = 0; i < STEPS; ++i, step *= 10)
        addStep(step);
    _bid = put(theme.createButtonMain(G::lang().t("auction.action.bid")));
    _bid->setW(Theme::buttonLargeW);
    _bid->click = [this] { return bidFn(_price); };
    _bid->minClickDisabledTime = CLICK_LOCK;
    _notice = put(theme.createTextWhite());
    _notice->setColor(Theme::chosenColor);

    double top = 0;
    for (auto* part : each(_title, _input, _steps, _bid, _notice)) {
        part->setY(top);
        top += part->layoutHeight() + half(theme.gap);
    }
    setH(top);
}

void VBid::addStep(double step)
{
    const auto button = _steps->put(G::theme().createButton());
    button->addTag(G::theme().createIconLabelBlack(G::theme().texture("icon_" + _currency)));
    button->setW(STEP_WIDTH);
    button->centerTag();
    button->setTextTag("+" + G::lang().numberShort(step));
    button->click = [this, step] { askFor(_price + step); };
}

void VBid::setup(const Data& data)
{
    const Offer& offer = *data.offer;
    _min = offer.value + 1;
    const auto showFunds = [this, club = data.team.get(), held = offer.held()] {
        // The money held by the present bid is available again for a higher one: 5000 in the club
        // and 2000 held allow 7000. The limit never falls below _min, because std::clamp() in
        // setPrice() needs ordered limits.
        _max = std::max(_min, club->get(_currency).toNumber() + held);
    };
    _onMoney = data.team->signalMoneyChanged.listen(life(), showFunds);
    showFunds();
    _onOwnBid = data.offer->signalBid.listen(life(), [this](bool leads) {
        _pause.end(); // it was this bid that has changed the price
        setTakesBids(_takesBids);
        if (!leads)
            showBriefly("auction.notice.insufficient");
    });
    // Three of the four buttons show at a time. With a smallest step of 1000 they add 1000, 10,000
    // and 100,000; from a value of 500,000 on, the first gives way to the one for 1,000,000.
    const bool high = offer.value >= HIGH_BID * _smallestStep;
    _steps->children().front()->setVisible(!high);
    _steps->children().back()->setVisible(high);
    LayoutHorizontal(*_steps, G::theme().gap, "center").update();

    const double left = offer.relativeTime();
    setTakesBids(data.enabled && left >= 0);
    // The time left is in milliseconds. The button is disabled when it runs out, even if no
    // further setup() comes.
    _onEnd = delayedCall(life(), std::max(0.0, left) * 1ms, [this] { setTakesBids(false); });
    data.price.applyTo(_price);
    // Writing to the input now would overwrite what is being typed. When the focus leaves,
    // askFor() checks the text against the limits set above.
    if (_input->inputText.hasFocus())
        return;
    const double former = _price;
    // If the manager has 1500 and the offer rises to 1800, _min is 1801 and the price moves there,
    // provided that the limits allow no less.
    setPrice(_price);
    if (_price != former && !data.price.isGiven())
        pauseBids(); // another club has bid: the manager's tap may still mean the former price
}

void VBid::cleanup()
{
    Container::cleanup();
    for (auto* const handle : { &_onMoney, &_onOwnBid, &_onEnd, &_pause })
        handle->end();
    _lastingNotice.clear();
    showNotice("");
}

void VBid::setPrice(double price)
{
    // NaN has to be replaced first, since clamping can't order it; as 0 it ends up at _min.
    _price = std::clamp(std::isnan(price) ? 0 : price, _min, _max);
    _input->setText(G::lang().number(_price));
}

// Sets the price that the manager asks for, kept within the limits. If that changes the price, a notice says why, and
// bidding is disabled for a moment: the tap that ends his typing must not bid.
void VBid::askFor(double price)
{
    setPrice(price);
    if (price >= _min && price <= _max)
        return;
    showBriefly(price > _max ? "auction.notice.funds" : "auction.notice.low");
    pauseBids();
}

void VBid::pauseBids()
{
    _pause = delayedCall(life(), NOTICE_STAYS, [this] {
        // The handle must end before the next line, which would otherwise still find the pause
        // live and leave the button disabled.
        _pause.end();
        setTakesBids(_takesBids);
    });
    setTakesBids(_takesBids);
}

void VBid::setTakesBids(bool takesBids)
{
    _takesBids = takesBids;
    _bid->setEnabled(takesBids && !_pause.live());
}

void VBid::setNotice(const std::string& text)
{
    if (std::exchange(_lastingNotice, text) != text)
        showNotice(text);
}

void VBid::showNotice(const std::string& text)
{
    // A fade that still runs from showBriefly() would make the new text vanish, too.
    endTweensOf(*_notice);
    _notice->setAlpha(1);
    _notice->setText(text);
}

void VBid::showBriefly(const char* key)
{
    showNotice(G::lang().t(key));
    tween(*_notice, 1s).delay(NOTICE_STAYS).to(ALPHA, 0);
}

void VBid::setW(double w)
{
    Container::setW(w);
    _title->setWidth(w);
    _notice->setWidth(w);
    _input->setX(half(w - _input->w()));
    _bid->setX(half(w - _bid->w()));
    _steps->setW(w);
    LayoutHorizontal(*_steps, G::theme().gap, "center").update();
}

}
