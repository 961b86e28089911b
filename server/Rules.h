#pragma once

#include "runtime/Value.h"
#include "server/Forward.h"

#include <string>

namespace server {

// The tables of the game, and the figures computed from them. The game computes the same figures.
class Rules {
public:
    explicit Rules(Value tables = {})
        : _tables(std::move(tables))
    {
    }

    const Value& operator[](std::string_view table) const { return _tables[table]; }
    double data(std::string_view name) const { return _tables["data"][name].number(0); }

    // Returns undefined for an unknown type.
    const Value& building(std::string_view type) const;
    double cost(std::string_view type, int level) const;
    double time(std::string_view type, int level) const; // in milliseconds
    double value(std::string_view type, int level) const;
    double production(std::string_view type, int level) const; // per hour
    int allowed(std::string_view type, int stadiumLevel) const;
    // The stadium level that allows another building of the type; 0 if none does.
    int nextStadiumLevel(std::string_view type, int stadiumLevel) const;
    bool fits(std::string_view type, int position) const;

    // Prices in gems.
    int timePrice(double milliseconds) const { return price("time", milliseconds); }
    int moneyPrice(double money) const { return price("money", money); }

    // Returns each post of the formations once.
    std::vector<std::string> posts() const;
    // The highest skill that a player can train in a league.
    double caracMax(int leagueLevel) const;
    std::vector<std::string> trainableCaracs() const;

private:
    double step(int index) const;
    int price(const std::string& what, double amount) const;

    Value _tables;
};

}
