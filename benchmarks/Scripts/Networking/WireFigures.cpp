#include "Authoring/AuthoredConfiguration.h"
#include "Figures.h"
#include "Networking/Eva/Eva1DataStreamReader.h"
#include "Networking/Eva/Eva1DataWriter.h"
#include "Networking/Eva/Eva3DataStreamReader.h"
#include "Networking/Eva/Eva3DataWriter.h"
#include "SharedScripts/GameLogic/VeteranPlayer.h"
#include "Support/Json/JsonHandler.h"

#include <random>

using namespace Networking;
using namespace Support;

namespace {

/// Writing and reading one thing in both formats, and as JSON text.
struct Times {
    double Eva1;
    double Eva3;
    double JsonText;
};

/// Leaves the heap as a game does that has run for a while: what is free lies scattered between what is not.
void WearHeap()
{
    static const auto kept = [] {
        std::vector<std::unique_ptr<char[]>> pieces;
        std::mt19937 random(1);
        for (int i = 0; i < 400000; ++i)
            pieces.emplace_back(new char[16 + random() % 256]);
        std::shuffle(pieces.begin(), pieces.end(), random);
        pieces.resize(pieces.size() / 2);
        return pieces;
    }();
    Keep(kept.size());
}

template <typename T> Times Measure(const T& data)
{
    WearHeap();
    const JsonDocument tree = JsonHandler::Write(data);
    Eva1DataStreamReader eva1;
    Eva3DataStreamReader eva3;
    Eva1DataWriter eva1Writer;
    Eva3SentTexts sent;
    const std::vector<double> seconds = SecondsPerCall({
        [&] {
            eva1Writer.Clear();
            eva1Writer.Write(data);
            eva1.SetInput(eva1Writer.Written());
            Keep(eva1.Read<T>(false));
        },
        [&] {
            Eva3DataWriter writer(sent);
            writer.Write(data);
            eva3.SetInput(writer.Written());
            Keep(eva3.Read<T>(false));
            eva3.PostDecode();
        },
        [&] { Keep(ParseJson(ToJsonText(tree)).MemberCount()); },
    });
    return {seconds[0], seconds[1], seconds[2]};
}

const Times& MeasureConfiguration()
{
    static const Times times = [] {
        const auto configuration = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
        Times times = Measure(configuration);
        // Whoever reads the rules also prepares them, which is no work of the wire.
        const double preparing = SecondsPerCall({[&] { configuration->Init(); }})[0];
        times.Eva1 -= preparing;
        times.Eva3 -= preparing;
        return times;
    }();
    return times;
}

const Times& MeasureProgress()
{
    static const Times times = Measure(GameLogic::MakeVeteranPlayer());
    return times;
}

const AddFigure WireVsRapidJson("wire.vs-rapidjson", "x", [] {
    const Times& a = MeasureConfiguration();
    const Times& b = MeasureProgress();
    return 2 * (a.JsonText + b.JsonText) / (a.Eva1 + a.Eva3 + b.Eva1 + b.Eva3);
});
const AddFigure ConfigurationEva1("wire.configuration-eva1-us", "us", [] { return MeasureConfiguration().Eva1 * 1e6; });
const AddFigure ConfigurationEva3("wire.configuration-eva3-us", "us", [] { return MeasureConfiguration().Eva3 * 1e6; });
const AddFigure ConfigurationJson(
    "wire.configuration-json-us", "us", [] { return MeasureConfiguration().JsonText * 1e6; });
const AddFigure ProgressEva1("wire.progress-eva1-us", "us", [] { return MeasureProgress().Eva1 * 1e6; });
const AddFigure ProgressEva3("wire.progress-eva3-us", "us", [] { return MeasureProgress().Eva3 * 1e6; });
const AddFigure ProgressJson("wire.progress-json-us", "us", [] { return MeasureProgress().JsonText * 1e6; });

} // namespace
