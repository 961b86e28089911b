#pragma once

#include "framework/facebook/VMiniGameFacebookPickDialog.h"
#include "services/facebook/FacebookRequest.h"
#include "ui/Given.h"

namespace framework {

// What friends have asked for and sent, for the manager to accept.
class VMiniGameFacebookRequestsDialog : public VMiniGameFacebookPickDialog {
public:
    using Requests = std::vector<Ref<FacebookRequest>>;
    struct Data {
        Given<Requests> requests {};
        Given<Fn<void(const Requests& selected)>> selectFn {};
    };

    VMiniGameFacebookRequestsDialog() { classNames.insert(classNames.end(), { "facebook", "facebook.requests" }); }

    void setup(const Data& data);

protected:
    void onSubmit() override;

private:
    Requests _requests;
    Fn<void(const Requests&)> _selectFn;
};

}
