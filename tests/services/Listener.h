#pragma once

#include "services/analytics/AnalyticsAPI.h"

// Adds each event that is sent to the analytics services to a text.
struct Listener : services::AnalyticsService {
    explicit Listener(std::string& heard)
        : AnalyticsService("Listener")
        , told(heard)
    {
    }
    void trackEvent(const std::string& category, const std::string& name, const services::Value& data) override
    {
        told += category + "." + name + (data.isNothing() ? "" : core::textOf(data)) + ";";
    }
    std::string& told;
};
