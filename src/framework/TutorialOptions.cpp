/*
 * Turns an object, an area or a list of targets into one stored function, so that find() gathers
 * the parts anew at each call.
 */
#include "framework/TutorialOptions.h"

namespace framework {

TutorialTarget::TutorialTarget(DisplayObject& object)
    : _find([object = Ref<DisplayObject>(&object)] { return Parts { { object }, {} }; })
{
}

TutorialTarget::TutorialTarget(Rectangle onStage)
    : _find([onStage] { return Parts { {}, { onStage } }; })
{
}

// Nested lists are flattened: parts keep the order of their targets, and duplicates stay.
TutorialTarget::TutorialTarget(std::vector<TutorialTarget> targets)
    : _find([targets = std::move(targets)] {
        Parts all;
        for (const auto& target : targets) {
            const auto parts = target.find();
            all.objects.insert(all.objects.end(), parts.objects.begin(), parts.objects.end());
            all.areas.insert(all.areas.end(), parts.areas.begin(), parts.areas.end());
        }
        return all;
    })
{
}

}
