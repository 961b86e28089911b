#include "framework/view/VMiniGameDialogSelect.h"

#include "core/Err.h"
#include "runtime/Box.h"
#include "ui/Select.h"

#include <algorithm>

namespace framework {

// promise() is used and not signalHide, as another dialog may cover this one for a while.
Promise<Value> VMiniGameDialogSelect::listen(Ref<Select> select)
{
    const Deferred<Value> choice;
    promise().then([choice] { choice.reject(Err(Err::CANCELLED)); });
    list->signalClick.listen(life(), [this, choice, select] {
        const auto chosen = unboxed(list->selectedItem());
        if (std::ranges::count(select->values(), chosen))
            choice.resolve(chosen);
    });
    return choice.promise();
}

}
