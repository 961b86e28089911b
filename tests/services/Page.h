#pragma once

#include "runtime/Json.h"
#include "web/PageExtension.h"

#include <map>
#include <stdexcept>

// The web page around the program. Notes what the program asks of it. A test answers by callBack().
struct Page : web::PageExtension {
    using Value = runtime::Value;

    Value parameters() const override { return given; }
    void addCallback(const std::string& name, Callback callback) override { callbacks[name] = std::move(callback); }
    Value call(const std::string& function, const std::vector<Value>& arguments) override
    {
        if (broken)
            throw std::runtime_error("no such function");
        asked += function + "(" + runtime::writeJson(arguments) + ");";
        return asked.size();
    }
    void navigate(const std::string& address) override { asked += address + ";"; }
    void allowHost(const std::string& host) override { asked += "allow " + host + ";"; }
    void captureWheel(const std::string& element) override { asked += "wheel " + element + ";"; }

    // Calls the program as the page's script does.
    void callBack(const std::string& name, const Value& argument) { callbacks.at(name)({ argument }); }
    // Returns what the program has asked for since the last call.
    std::string heard() { return std::exchange(asked, ""); }

    Value given = Value::record(); // the parameters of the page
    std::map<std::string, Callback> callbacks;
    std::string asked;
    bool broken = false; // the page lacks the functions that the program calls
};
