/*
 * Moves data between models and plain values through each model's table of fields, so one entry
 * serves reading, writing and access by name. The tables are built by add(), which also indexes
 * each name for find().
 */
#include "core/Model.h"

#include "core/Fields.h"

namespace core {

void Model::fromJSON(const Value& json, const ModelProvider& provider)
{
    // Runs before the data is applied, over the table, since the loop below sees just the names
    // that the data has.
    for (const auto& field : fields().all())
        if (field.options & RESET_IF_MISSING && !json.has(field.name))
            field.set(*this, {}, provider);
    for (const auto& [name, value] : json.entries())
        set(name, value, provider);
}

Value Model::toJSON() const
{
    Value written = Value::record();
    for (const auto& field : fields().all())
        if (field.options & WRITTEN)
            written.set(field.name, field.get(*this));
    return written;
}

Value Model::get(std::string_view name) const
{
    const auto* field = fields().find(name);
    return field && field->get ? field->get(*this) : Value();
}

void Model::set(std::string_view name, const Value& value, const ModelProvider& provider)
{
    const auto* field = fields().find(name);
    if (field && field->set)
        field->set(*this, value, provider);
}

Fields::Fields(std::initializer_list<Field> own)
{
    for (const Field& field : own)
        add(field);
}

Fields::Fields(const Fields& inherited, std::initializer_list<Field> own)
    : Fields(inherited)
{
    for (const Field& field : own)
        add(field);
}

void Fields::add(const Field& field)
{
    // A repeated name replaces the field at its old place, so { a, b } extended by { b, c } gives
    // a, new b, c.
    const auto [place, isNew] = _places.try_emplace(field.name, _all.size());
    if (isNew)
        _all.push_back(field);
    else
        _all[place->second] = field;
}

const Fields::Field* Fields::find(std::string_view name) const
{
    const auto place = _places.find(name);
    return place == _places.end() ? nullptr : &_all[place->second];
}

}
