#pragma once

#include "core/Fields.h"
#include "core/TimeListener.h"
#include "framework/Forward.h"

namespace framework {

// An offer of the store, for some time or for good.
class Pack : public Model {
public:
    std::string productId; // in the store, when the server names it
    std::string name;
    std::string title;
    std::string theme;
    std::string price;
    Value content = Value::list();
    bool isNew = true;
    bool permanent = false;
    std::uint32_t priority = 0;
    Ref<PaymentItem> item; // once it was looked up

    Signal<> signalPurchased;

    // Milliseconds from now; NaN while none was set.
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
