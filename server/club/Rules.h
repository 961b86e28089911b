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
    // Returns a single figure; 0 for an unknown name.
    double data(std::string_view name) const { return _tables["data"][name].number(0); }

    // Returns the table's entry for a type of building; undefined for an unknown type.
    const Value& building(std::string_view type) const;
    // Money and milliseconds that it takes to raise a building to `level` from the level below.
    double cost(std::string_view type, int level) const;
    double time(std::string_view type, int level) const;
    // What the building is good for: the seats of a stadium, the money that a bank or a shop holds, and so on.
    double value(std::string_view type, int level) const;
    double production(std::string_view type, int level) const; // money per hour
    // Returns how many buildings of the type a club may have.
    int allowed(std::string_view type, int stadiumLevel) const;
    // Returns the stadium level that allows another building of the type; 0 if none does.
    int nextStadiumLevel(std::string_view type, int stadiumLevel) const;
    // True when the type can be built on the plot with that position.
    bool fits(std::string_view type, int position) const;

    // Prices in gems for finishing a building earlier, and for money.
    int timePrice(double milliseconds) const { return price("time", milliseconds); }
    int moneyPrice(double money) const { return price("money", money); }

    // Returns each post of the formations once.
    std::vector<std::string> posts() const;
    // Returns the value up to which players can train each skill in a league. It grows with the level: 1 is the lowest.
    double caracMax(int leagueLevel) const;
    std::vector<std::string> trainableCaracs() const; // names of skills
    // Returns the league level of the next season for a club that has reached `place`.
    int nextLevel(int leagueLevel, int place) const;

private:
    double step(int index) const; // entry of the table of building costs, which goes on beyond its end
    int price(const std::string& what, double amount) const;

    Value _tables;
};

}
