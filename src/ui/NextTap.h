#pragma once

#include "core/Deferred.h"
#include "runtime/display/Stage.h"
#include "ui/DisplayUtils.h"
#include "ui/TouchListener.h"

namespace ui {

// Waits for the next tap outside of the excluded objects, as long as the NextTap is kept. The promise then resolves
// with true.
class NextTap : public Object {
public:
    using Excludes = Fn<bool(const DisplayObject& touched)>;

    NextTap(Stage& stage, Excludes excludes = {});

    Promise<bool> promise() const { return _tapped.promise(); }
    // Waits without a NextTap that the caller has to keep.
    static Promise<bool> wait(Stage& stage, Excludes excludes = {});

    // Excludes these objects and everything in them.
    static Excludes objects(std::vector<WeakRef<DisplayObject>> excluded);
    // Excludes objects of class T and everything in them.
    template <class T> static Excludes all();
    // Excludes what either function excludes. `base` may be empty.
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
