/*
 * Shows a bill of up to four lines over the picture of a cheque: the sponsor's money, the
 * salaries, the result of a day and the sum of several days. init() builds the lines once, and
 * setup() fills them and moves the bill. The picture may arrive later than the text, so
 * showCheque() runs both at once and after loading.
 */
#include "game/finance/VSalariesPayed.h"

#include "core/Lang.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/finance/VSalariesPayedItem.h"
#include "ui/Button.h"

namespace game {

constexpr int TITLE_TOP = 80;
constexpr double BILL_TOP = 160, LONG_BILL_TOP = 120;
constexpr double BEFORE_SUM = 20; // space above the sum of all days

void VSalariesPayed::init()
{
    VDialog::init();
    auto& theme = G::theme();
    title->setText(G::lang().t("finance.summary"));
    settings.titleY = TITLE_TOP;
    _cheque = make<Image>(G::assets().emptyTexture);
    // Goes in before the title, so that the title is drawn over the cheque.
    insertChild(_cheque, indexOf(*title));
    showCheque();
    G::assets().loadAtlas("misc2").then(life(), [this] { showCheque(); });

    _bill = &add<Container>();
    for (std::size_t i = 0; i < _rows.size(); ++i) {
        _rows[i] = &_bill->add<VSalariesPayedItem>();
        // The last line stands 20 lower than its turn, which sets the sum of all days apart from
        // the daily lines.
        _rows[i]->setY(double(i) * Theme::listItemHeight + (i == _rows.size() - 1 ? BEFORE_SUM : 0));
        _rows[i]->setShaded(i % 2 == 0);
    }
    const auto ok = addButton(theme.createButtonMain(G::lang().t("lib.general.ok")), Theme::buttonMediumW);
    ok->click = [this] { closeByUser(); };
}

void VSalariesPayed::showCheque()
{
    const auto picture = G::assets().getAtlasTexture("misc2", "sponsor_check");
    if (!picture)
        return;
    // The size follows from the new texture and the pivot from the new size, so the order matters.
    _cheque->setTexture(picture);
    _cheque->readjustSize();
    _cheque->centerPivot();
}

// Zero gets no sign. The underscore is needed because "signed" is a keyword.
static std::string signed_(double amount) { return (amount > 0 ? "+" : "") + G::lang().number(amount); }

void VSalariesPayed::setup(const Data& data)
{
    const int days = data.days.value();
    // The mean of several days may have a fraction, but their sum has none.
    const double sum = nearest(data.salaries.value() * days), salaries = nearest(data.salaries.value());
    const double sponsor = data.sponsor.value();
    const Lang& lang = G::lang();
    const auto total = lang.t("finance.carac.total");
    _rows[0]->show(lang.t("finance.carac.sponsor"), "+" + lang.number(sponsor));
    // The given value is already net, so taking off the sponsor's money leaves the cost as a
    // negative amount. A mean of 1200.4 over 5 days with a sponsor of 3000 shows +3000, -1800,
    // +1200 and a sum of +6002, not 6000.
    _rows[1]->show(lang.t("finance.carac.salaries"), signed_(salaries - sponsor));
    _rows[2]->show(total, signed_(salaries));
    _rows[3]->show(lang.t("finance.carac.days", { { "n", days } }), signed_(sum));
    // For a single day the sum would repeat the line above, so it is hidden and the shorter bill
    // starts lower.
    _rows[3]->setVisible(days > 1);
    _bill->setY(days > 1 ? LONG_BILL_TOP : BILL_TOP);
}

void VSalariesPayed::layOut(Room inner)
{
    // The pivot is the picture's centre, so it stays in the middle even if it loads after the
    // layout.
    _cheque->setPosition(half(w()), 2 * G::theme().gap);
    _bill->setX(inner.x);
    for (auto* row : _rows)
        row->setW(inner.width);
}

}
