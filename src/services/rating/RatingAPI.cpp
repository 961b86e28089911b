/*
 * Decides from stored answers whether the rating question may be asked, shows it as a dialog with
 * three options and records the choice. The answers live in one LocalData: saveSelectedOption()
 * writes them and canRate() reads them, so a derived class that asks in another way must also save
 * its result through saveSelectedOption().
 */
#include "services/rating/RatingAPI.h"

#include "core/TimeUtils.h"
#include "core/windows/Palette.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

#include <cmath>

namespace services {

constexpr Millis REJECTS_INTERVAL = 72h;
constexpr int REJECTS_MAX = 3;

bool RatingAPI::canRate() const
{
    // Before the first answer the stored values are missing and count as 0 or false. The time
    // passed is then that since 1970, so the first question is allowed.
    const auto& answers = _shared->data();
    // abs() covers a device clock that was set back.
    const double passed = std::abs(TimeUtils::now() - answers["lastRejectDate"].number(0));
    // Both limits are strict: with 2 rejects and 73 hours passed the result is true, with 3
    // rejects it is false however long ago the last one was.
    return !answers["rejectPermanent"] && !answers["rated"] && answers["rejects"].number(0) < REJECTS_MAX
        && passed > REJECTS_INTERVAL.count();
}

Promise<std::string> RatingAPI::show(Texts texts)
{
    AlertOption later(texts.later);
    later.isBack = true;
    return external()
        ->device
        ->showSelect({ { texts.rate, Palette::INK, Palette::GRASS }, later, texts.never }, texts.message, texts.title)
        .then(life(), [this, texts](const AlertOption& chosen) {
            // The options are told apart by their text alone, so the three texts must differ. A
            // text that is neither "rate" nor "later" counts as "never".
            if (chosen.text == texts.rate)
                return saveSelectedOption(CHOICE_RATE);
            return saveSelectedOption(chosen.text == texts.later ? CHOICE_LATER : CHOICE_NEVER);
        });
}

std::string RatingAPI::saveSelectedOption(const std::string& choice)
{
    event("rating", choice);
    auto& answers = _shared->data();
    if (choice == CHOICE_RATE)
        answers.set("rated", true);
    if (choice == CHOICE_NEVER)
        answers.set("rejectPermanent", true);
    if (choice == CHOICE_LATER) {
        answers.set("rejects", answers["rejects"].number(0) + 1);
        answers.set("lastRejectDate", TimeUtils::now());
    }
    _shared->save();
    return choice;
}

}
