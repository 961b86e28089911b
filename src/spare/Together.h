#pragma once

#include "runtime/Timeline.h"
#include "spare/Forward.h"
#include "ui/animations/BaseAnimation.h"

namespace spare {

// Plays a BaseAnimation or a CycledAnimation for several objects together. The end of the first object stops it.
template <std::derived_from<BaseAnimation> Preset> class Together : public Preset {
public:
    // `options` are those of the preset, after its target.
    template <class... Options>
    explicit Together(const std::vector<Ref<DisplayObject>>& targets, Options&&... options)
        : Preset(targets.empty() ? nullptr : targets[0].get(), std::forward<Options>(options)...)
        , _targets(targets.begin(), targets.end())
    {
    }

protected:
    Animation& start(DisplayObject& first) override
    {
        auto& all = timeline(first.life());
        for (const auto& target : _targets)
            if (const auto object = target.lock())
                all.insert(0ms, Preset::start(*object));
        return all;
    }
    void reset(DisplayObject&) override
    {
        for (const auto& target : _targets)
            if (const auto object = target.lock())
                Preset::reset(*object);
    }

private:
    std::vector<WeakRef<DisplayObject>> _targets;
};

}
