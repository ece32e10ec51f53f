/*
 * Gathers the registered figures, measures those whose name contains the first argument and prints
 * them as lines separated by tabs. Static objects in the benchmark files fill two registries
 * before main runs. Main first lets the makers add their figures to the common list, then sorts it
 * and measures while printing.
 */
#include "Figures.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstring>
#include <limits>

std::vector<Figure>& AllFigures()
{
    // Built on first use, so static objects of other files can register before main in whatever
    // order they are initialised.
    static std::vector<Figure> figures;
    return figures;
}

std::vector<std::function<std::vector<Figure>()>>& AddFigures::Makers()
{
    static std::vector<std::function<std::vector<Figure>()>> makers;
    return makers;
}

double SecondsOf(const std::function<void()>& function, long calls)
{
    const auto start = std::chrono::steady_clock::now();
    for (long i = 0; i < calls; ++i)
        function();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

std::vector<double> SecondsPerCall(const std::vector<std::function<void()>>& functions)
{
    constexpr double RoundSeconds = 0.05;
    constexpr int Rounds = 9;

    std::vector<long> calls;
    for (const auto& function : functions) {
        long count = 1;
        // Doubles the calls until a run takes 25 ms: a function of 1 ms ends at 32 calls. The cap
        // ends the loop for functions too fast to measure.
        while (SecondsOf(function, count) < RoundSeconds / 2 && count < (1L << 40))
            count *= 2;
        calls.push_back(count);
    }
    std::vector<double> best(functions.size(), std::numeric_limits<double>::max());
    for (int round = 0; round < Rounds; ++round) {
        for (size_t i = 0; i < functions.size(); ++i)
            best[i] = std::min(best[i], SecondsOf(functions[i], calls[i]) / double(calls[i]));
    }
    return best;
}

int main(int argc, char** argv)
{
    const bool listOnly = argc > 1 && !std::strcmp(argv[1], "--list");
    // An empty text is found in every name, so all figures match without an argument or with
    // --list.
    const std::string wanted = argc > 1 && !listOnly ? argv[1] : "";
    for (const auto& make : AddFigures::Makers()) {
        for (Figure& figure : make())
            AllFigures().push_back(std::move(figure));
    }
    std::sort(
        AllFigures().begin(), AllFigures().end(), [](const Figure& a, const Figure& b) { return a.Name < b.Name; });
    bool found = false;
    for (const Figure& figure : AllFigures()) {
        if (figure.Name.find(wanted) == std::string::npos)
            continue;
        found = true;
        if (listOnly)
            std::printf("%s\t%s\n", figure.Name.c_str(), figure.Unit.c_str());
        else
            std::printf("%s\t%.4g\t%s\n", figure.Name.c_str(), figure.Measure(), figure.Unit.c_str());
        std::fflush(stdout);
    }
    if (!found)
        std::fprintf(stderr, "No figure matches \"%s\".\n", wanted.c_str());
    return found ? 0 : 1;
}
