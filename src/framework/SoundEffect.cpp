/*
 * Chooses effects from a list and reduces mixed kinds of sounds to plain names.
 */
#include "framework/SoundEffect.h"

#include "core/ArrayUtils.h"

#include <algorithm>

namespace framework {

const SoundEffect* SoundEffectList::pick()
{
    if (!ordered || list.empty())
        return core::ArrayUtils::randomItem(list);
    // Advances before returning: with three effects the indexes run 1, 2, 0. The check above keeps
    // the modulo from dividing by zero.
    _index = (_index + 1) % list.size();
    return &list[_index];
}

std::vector<std::string> getFiles(const std::vector<AnySound>& sounds)
{
    std::vector<std::string> files;
    for (const auto& sound : sounds) {
        // The list is dereferenced unchecked, so it must not be null.
        if (const auto* const effects = std::get_if<Ref<SoundEffectList>>(&sound))
            std::ranges::transform((*effects)->list, std::back_inserter(files), &SoundEffect::name);
        else if (const auto* const effect = std::get_if<SoundEffect>(&sound))
            files.push_back(effect->name);
        else
            files.push_back(std::get<std::string>(sound));
    }
    return files;
}

}
