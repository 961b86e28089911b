#pragma once

#include "runtime/Value.h"
#include "server/Forward.h"

#include <string>

namespace server {

// The tables of the game, and what follows from them. The game shows the same figures.
class Rules {
public:
    explicit Rules(Value tables = {})
        : _tables(std::move(tables))
    {
    }

    const Value& operator[](std::string_view table) const { return _tables[table]; }
    double data(std::string_view name) const { return _tables["data"][name].number(0); }

    // Of a building type; undefined when there is none of that name.
    const Value& building(std::string_view type) const;
    double cost(std::string_view type, int level) const;
    double time(std::string_view type, int level) const; // in milliseconds
    double value(std::string_view type, int level) const;
    double production(std::string_view type, int level) const; // an hour
    int allowed(std::string_view type, int stadiumLevel) const;
    // The stadium level that allows one more, 0 for none.
    int nextStadiumLevel(std::string_view type, int stadiumLevel) const;
    bool fits(std::string_view type, int position) const;

    // In gems.
    int timePrice(double milliseconds) const { return price("time", milliseconds); }
    int moneyPrice(double money) const { return price("money", money); }

    // Those of all formations, each once.
    std::vector<std::string> posts() const;
    // To what a player can get at a league level.
    double caracMax(int leagueLevel) const;
    std::vector<std::string> trainableCaracs() const;

private:
    double step(int index) const;
    int price(const std::string& what, double amount) const;

    Value _tables;
};

}
