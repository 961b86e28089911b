#pragma once

#include "core/Forward.h"
#include "runtime/Fn.h"
#include "runtime/Value.h"

namespace core {

// Gives the one shared model that nested data belongs to: the class that the field declares, the data, and the model
// that stands there now.
using ModelProvider = Fn<Ref<Model>(const ModelType& type, const Value& json, Ref<Model> current)>;

// Data that screens show, with one table of its fields: reading, writing, figures by name and comparisons all use it.
//
//     const Fields& Player::fields() const
//     {
//         static const Fields fields {
//             { "playerId", &Player::playerId, WRITTEN },
//             { "quality", &Player::quality },
//             { "money", &Player::money, &Player::setMoney },
//         };
//         return fields;
//     }
//
// Of a subclass: `static const Fields fields { Player::fields(), { { "speed", &FootPlayer::speed } } };`
class Model : public Object {
public:
    virtual const Fields& fields() const = 0;

    // Reads the fields that the data has. Of the others only those marked WHILE_TOLD change: they end.
    virtual void fromJSON(const Value& json, const ModelProvider& provider);
    // The fields marked WRITTEN, in their order.
    virtual Value toJSON() const;

    // By name; undefined where there is no such field to read, nothing happens where there is none to set.
    Value get(std::string_view name) const;
    void set(std::string_view name, const Value& value, const ModelProvider& provider = {});
};

// The class of a nested model.
class ModelType {
public:
    template <class T> static const ModelType& of()
    {
        static const ModelType type([]() -> Ref<Model> { return make<T>(); });
        return type;
    }

    template <class T> bool is() const { return this == &of<T>(); }
    Ref<Model> create() const { return _create(); }

private:
    explicit ModelType(Ref<Model> (*create)())
        : _create(create)
    {
    }

    Ref<Model> (*_create)();
};

}
