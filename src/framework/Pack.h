#pragma once

#include "core/Fields.h"
#include "core/TimeListener.h"
#include "framework/Forward.h"

namespace framework {

// An offer in the store, for some time or permanently.
class Pack : public Model {
public:
    std::string productId; // the item's id in the store; empty when the server doesn't name it
    std::string name;
    std::string title;
    std::string theme;
    std::string price; // a part of the store item's id, such as "4.99"; used when productId is empty
    Value content = Value::list();
    bool isNew = true;
    bool permanent = false; // stays on offer after it has been bought
    std::uint32_t priority = 0; // sent by the server, but has no effect
    Ref<PaymentItem> item; // the item in the store; null before loadPacks()

    Signal<> signalPurchased;

    // Milliseconds from now; NaN when not set. A pack without a start time is never available, one without an end time
    // never ends.
    double startTime() const { return _start->milliseconds(); }
    double endTime() const { return _end->milliseconds(); }
    void setStartTime(double left) { _start->setMilliseconds(left); }
    void setEndTime(double left) { _end->setMilliseconds(left); }

    bool isStarted() const { return startTime() <= 0; }
    bool isEnded() const { return endTime() <= 0; }
    bool isAvailable() const { return isStarted() && !isEnded(); }
    bool expires() const { return endTime() > 0; }

    const Fields& fields() const override;

private:
    const Ref<TimeListener> _start = make<TimeListener>();
    const Ref<TimeListener> _end = make<TimeListener>();
};

}
