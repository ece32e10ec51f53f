#pragma once

#include <functional>
#include <string>
#include <vector>

/// A number that the project tracks over the years. Names and units never change.
struct Figure {
    std::string Name;
    std::string Unit;
    std::function<double()> Measure;
};

/// All linked figures. A benchmark file adds its own with a static AddFigure.
std::vector<Figure>& AllFigures();

/// Adds figures whose names are known only at run time.
struct AddFigures {
    explicit AddFigures(std::function<std::vector<Figure>()> make) { Makers().push_back(std::move(make)); }

    static std::vector<std::function<std::vector<Figure>()>>& Makers();
};

struct AddFigure {
    AddFigure(std::string name, std::string unit, std::function<double()> measure)
    {
        AllFigures().push_back({std::move(name), std::move(unit), std::move(measure)});
    }
};

double SecondsOf(const std::function<void()>& function, long calls = 1);

/// The seconds that a call of each function takes: the best of several rounds, in which they take turns so that a busy
/// machine affects them alike.
std::vector<double> SecondsPerCall(const std::vector<std::function<void()>>& functions);

/// Keeps the compiler from optimising a computation away.
template <typename T> void Keep(const T& value)
{
    asm volatile("" : : "r,m"(value) : "memory");
}
