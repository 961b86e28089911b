#pragma once

#include "core/Forward.h"
#include "runtime/Fn.h"
#include "runtime/Value.h"

namespace core {

// Returns the model that a field gets for nested data, so that models can be shared. Called with the class that the
// field declares, the data, and the present model of the field, which is null for the items of a list. The data may be
// null or undefined: return null to clear the field. If the function is empty, such data changes nothing, and other
// data fills the present model, or a new one.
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
// A subclass adds fields: `static const Fields fields { Player::fields(), { { "speed", &FootPlayer::speed } } };`
class Model : public Object {
public:
    virtual const Fields& fields() const = 0;

    // Sets the fields that the data has. The others stay as they are, except those marked RESET_IF_MISSING: these
    // are emptied, or set to the model that the provider returns for undefined data. Without a provider, models stay.
    virtual void fromJSON(const Value& json, const ModelProvider& provider);
    // Returns a record of the fields marked WRITTEN, in the order of the table.
    virtual Value toJSON() const;

    // Read or write a field by its name. get() returns undefined if there is no such field to read; set() does nothing
    // if there is none to set.
    Value get(std::string_view name) const;
    void set(std::string_view name, const Value& value, const ModelProvider& provider = {});
};

// A class of models, which can be compared and create new models.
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
