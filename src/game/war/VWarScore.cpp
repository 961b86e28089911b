/*
 * Shows a running war's score in green, such as "3-1", otherwise a pending one.
 */
#include "game/war/VWarScore.h"

#include "game/war/War.h"

namespace game {

void VWarScore::setWar(const Ref<War>& war)
{
    if (war && war->state == War::STATE_RUNNING)
        show(std::to_string(war->score) + "-" + std::to_string(war->score2), "green");
    else
        showPending();
}

}
