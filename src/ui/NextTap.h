#pragma once

#include "core/Deferred.h"
#include "runtime/display/Stage.h"
#include "ui/DisplayUtils.h"
#include "ui/TouchListener.h"

namespace ui {

// Waits for the next tap that is not on one of the excluded objects or in it.
class NextTap : public Object {
public:
    using Excludes = Fn<bool(const DisplayObject& touched)>;

    NextTap(Stage& stage, Excludes excludes = {});

    Promise<bool> promise() const { return _tapped.promise(); }
    static Promise<bool> wait(Stage& stage, Excludes excludes = {});

    // Whether the touched object is one of these or in one of them.
    static Excludes objects(std::vector<WeakRef<DisplayObject>> excluded);
    // Whether it is of this class or in an object of it.
    template <class T> static Excludes all();
    static Excludes exclude(Excludes base, Excludes addition);

private:
    void tapped();

    Excludes _excludes;
    Deferred<bool> _tapped;
    Ref<TouchListener> _touch;
};

template <class T> NextTap::Excludes NextTap::all()
{
    return [](const DisplayObject& touched) { return DisplayUtils::isChildOf<T>(touched); };
}

}
