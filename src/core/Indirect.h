#pragma once

#include <memory>
#include <utility>

namespace core {

// Holds a value on the heap, so that a header needs only its forward declaration. Code that makes, copies or reads the
// value includes the value's own header.
template <class T> class Indirect {
public:
    Indirect()
        : _value(std::make_unique<T>())
    {
    }
    Indirect(T value)
        : _value(std::make_unique<T>(std::move(value)))
    {
    }
    Indirect(const Indirect& other)
        : Indirect(*other)
    {
    }
    ~Indirect() = default;
    Indirect& operator=(const Indirect& other) { return *this = *other; }
    Indirect& operator=(T value)
    {
        *_value = std::move(value);
        return *this;
    }

    T& operator*() { return *_value; }
    const T& operator*() const { return *_value; }
    T* operator->() { return _value.get(); }
    const T* operator->() const { return _value.get(); }
    operator const T&() const { return *_value; }

private:
    const std::unique_ptr<T> _value;
};

}
