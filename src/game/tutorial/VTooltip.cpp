/*
 * Reports a tap while the bubble is still rolling up.
 */
#include "game/tutorial/VTooltip.h"

namespace game {

void VTooltip::onTap()
{
    VAdvice::onTap();
    hide();
    closeFn();
}

}
