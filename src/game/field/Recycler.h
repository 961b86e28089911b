#pragma once

#include "game/field/VFieldElement.h"

#include <typeindex>
#include <unordered_map>

namespace game {

// Reuses the views of players and balls when a field is shown anew.
class Recycler {
public:
    // Returns a new view or one that was used before, without a parent. Set it up anew.
    template <class View> Ref<View> get()
    {
        auto& free = _pools[typeid(View)];
        const auto view = free.empty() ? make<View>() : Ref<View>(static_cast<View*>(free.back().get()));
        if (!free.empty())
            free.pop_back();
        view->setVisible(true);
        _elements.push_back(view);
        return view;
    }
    // Frees a view for get(). The caller must call its cleanup() before, and remove it from its parent.
    void recycle(Ref<VFieldElement> view)
    {
        view->setVisible(false);
        std::erase(_elements, view);
        const VFieldElement& kind = *view;
        _pools[typeid(kind)].push_back(std::move(view));
    }
    void recycleAll()
    {
        while (!_elements.empty())
            recycle(_elements.back());
    }
    // Views in use, in the order of the calls of get().
    const std::vector<Ref<VFieldElement>>& elements() const { return _elements; }

private:
    std::vector<Ref<VFieldElement>> _elements;
    std::unordered_map<std::type_index, std::vector<Ref<VFieldElement>>> _pools;
};

}
