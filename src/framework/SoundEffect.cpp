#include "framework/SoundEffect.h"

#include "core/ArrayUtils.h"

namespace framework {

const SoundEffect* SoundEffectList::pick()
{
    if (!ordered || list.empty())
        return core::ArrayUtils::randomItem(list);
    _index = (_index + 1) % list.size();
    return &list[_index];
}

}
