/*
 * Compares two Eva formats with JSON text by timing how long it takes to write a thing and read it
 * back. Measure does this for the rules of the game and for the progress of a veteran player. Its
 * results are kept in statics, so the figures at the end share one measurement of each thing,
 * whichever is asked for first. All times are in seconds until a figure converts them.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "Figures.h"
#include "Networking/Eva/Eva1DataStreamReader.h"
#include "Networking/Eva/Eva1DataWriter.h"
#include "Networking/Eva/Eva3DataStreamReader.h"
#include "Networking/Eva/Eva3DataWriter.h"
#include "Networking/EvaFrame.h"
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

template <typename T> Times Measure(const T& data)
{
    // Built before the timing, so the JSON time covers the way from tree to text and back, but not
    // the conversion between the tree and the typed data.
    const JsonDocument tree = JsonHandler::Write(data);
    Eva1DataStreamReader eva1;
    Eva3DataStreamReader eva3;
    Eva1DataWriter eva1Writer;
    // This and the frame below outlive the single calls: each call makes a new Eva3 writer, but on
    // the same two objects.
    Eva3SentTexts sent;
    std::vector<uint8_t> frame(EvaFrame::MaxPayloadSize);
    // The heap is that of a game which has run for a while: things have come and gone, and what is left lies scattered.
    eva1Writer.Write(data);
    std::vector<T> kept(30);
    std::mt19937 random(1);
    for (int i = 0; i < 500; ++i) {
        eva1.SetInput(eva1Writer.Written());
        // Each read replaces one of 30 kept results, so objects from different moments survive
        // side by side. The fixed seed picks the same places in each run.
        kept[random() % kept.size()] = eva1.Read<T>(false);
    }
    const std::vector<double> seconds = SecondsPerCall({
        [&] {
            eva1Writer.Clear();
            eva1Writer.Write(data);
            eva1.SetInput(eva1Writer.Written());
            Keep(eva1.Read<T>(false));
        },
        [&] {
            Eva3DataWriter writer(sent, frame);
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
        // Reading the rules also initialises them, which doesn't count here.
        const double preparing = SecondsPerCall({[&] { configuration->Init(); }})[0];
        // The JSON time is left alone, since that path ends at a parsed tree and initialises no
        // rules.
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
    // The upper sum holds two round trips and the lower one four, hence the factor 2. With 30 us
    // for each JSON time and 10 us for each Eva time, this gives 2 * 60 / 40 = 3: Eva is three
    // times as fast.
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
