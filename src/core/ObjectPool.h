#pragma once

#include "core/Failure.h"
#include "runtime/Fn.h"

#include <vector>

namespace core {

// Keeps objects for reuse. The object that was given back last is taken first. Whoever takes an object prepares it.
template <class T> class ObjectPool {
public:
    // Creates `size` objects in advance, and more when they are needed.
    explicit ObjectPool(
        Fn<Ref<T>()> create = [] { return make<T>(); }, std::size_t size = 0)
        : _create(std::move(create))
    {
        while (_objects.size() < size)
            _objects.push_back(created());
    }

    Ref<T> getObject()
    {
        if (_objects.empty())
            return created();
        auto object = std::move(_objects.back());
        _objects.pop_back();
        return object;
    }
    void giveObject(Ref<T> object) { _objects.push_back(std::move(object)); }
    // The number of objects that wait to be used.
    std::size_t length() const { return _objects.size(); }

private:
    Ref<T> created() const
    {
        if (!_create)
            throw Failure(Failure::Kind::Exception, "No constructor for object pool");
        return _create();
    }

    Fn<Ref<T>()> _create;
    std::vector<Ref<T>> _objects;
};

}
