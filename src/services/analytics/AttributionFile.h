#pragma once

#include "runtime/File.h"
#include "services/analytics/AttributionExtension.h"

namespace services {

// Stands in for an attribution service: appends each event to a file as a line of JSON.
class AttributionFile : public AttributionExtension {
public:
    explicit AttributionFile(File file)
        : _file(std::move(file))
    {
    }

    // Ignores the device id, which must not stand in a file.
    void addParameter(const std::string& name, const std::string& value) override;

    void sendEvent(const std::string& event) override { write({ { "event", event } }); }
    void sendRevenue(const std::string& event, double amount, const std::string& currency) override
    {
        write({ { "event", event }, { "amount", amount }, { "currency", currency } });
    }

private:
    void write(Value event) const;

    const File _file;
    Value _parameters = Value::record(); // added to every event
};

}
