#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// Keeps the account of this run.
class MiniGameMember : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // Null before initShared().
    Ref<Member> me;

    // Takes what this device remembers.
    virtual Promise<> initShared();
    // Takes what the server says.
    virtual void fromJSON(Value json, bool dispatch = true);

    virtual Promise<> save() { return resolvedWith(); }

    // Forgets the account on this device.
    virtual void reset();
    // Forgets only what this device remembers of it.
    virtual void cleanShared() { }
    // Starts anew as another member; never settles.
    virtual Promise<> changeAccount(std::string memberId, std::string c);

protected:
    virtual Ref<Member> createMember();
};

}
