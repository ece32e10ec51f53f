/*
 * Times the serializer on a store of 2000 records: writing to a tape, reading back, hashing, and a
 * round trip through JSON text. MeasureStore does all of it on its first call and keeps the
 * result, from which the figures at the end take their ratios and times.
 */
#include "Figures.h"
#include "SharedScripts/Support/ValueTape.h"
#include "Support/Json/JsonHandler.h"
#include "Support/Json/JsonInfo.h"

using namespace Support;

namespace {

DEFINE_ENUM(Material, Wood, Stone, Iron);

DEFINE_ID(GoodId, ConfigId);
DEFINE_ID(StackId, InstanceId);

/// A typical record: ids, numbers and texts.
struct Stack {
    StackId Id;
    GoodId Good;
    Material MadeOf = Material::Wood;
    int Amount = 0;
    int64_t Since = 0;
    Fix Weight;
    bool IsSealed = false;
    std::string Note;
    List<int> Prices;

    static JsonInfo GetJsonInfo()
    {
        return Describe<Stack>("Stack")
            .Member("id", &Stack::Id)
            .Member("good", &Stack::Good)
            .Member("madeOf", &Stack::MadeOf)
            .Member("amount", &Stack::Amount)
            .Member("since", &Stack::Since)
            .Member("weight", &Stack::Weight)
            .Member("isSealed", &Stack::IsSealed, Optional)
            .Member("note", &Stack::Note)
            .Member("prices", &Stack::Prices);
    }
};

struct Store {
    IndexedDictionary<StackId, Ref<Stack>> Stacks;

    static JsonInfo GetJsonInfo() { return Describe<Store>("Store").Member("stacks", &Store::Stacks, MappedBy("id")); }
};

// Derives each value from the index, so the store is the same on each run. For i = 8 the id is
// 63352, the good "good_8", the amount 248 and the weight 8/7.
Store MakeStore()
{
    Store store;
    for (int i = 1; i <= 2000; ++i) {
        const Ref<Stack> stack = New<Stack>();
        // The dictionary is keyed by this id, so it has to differ for each stack.
        stack->Id = StackId(i * 7919);
        stack->Good = GoodId("good_" + std::to_string(i % 50));
        stack->MadeOf = Material(i % 3);
        stack->Amount = i * 31;
        stack->Since = 1700000000 + i;
        stack->Weight = Fix::Ratio(i, 7);
        stack->IsSealed = i % 2 == 0;
        stack->Note = "Stack number " + std::to_string(i);
        stack->Prices = {i, 2 * i, 3 * i};
        store.Stacks.Add(stack->Id, stack);
    }
    return store;
}

struct Times {
    double Write;
    double Read;
    double Hash;
    double JsonText;
};

const Times& MeasureStore()
{
    static const Times times = [] {
        const Store store = MakeStore();
        // Made before the timing starts, so the last measurement covers only the text and its
        // parsing, not the building of the tree.
        const JsonDocument tree = JsonHandler::Write(store);
        ValueTape written;
        JsonHandler::Write(written, store);

        ValueTape tape;
        const std::vector<double> seconds = SecondsPerCall({
            [&] {
                // Each call starts with an empty tape; otherwise the stores would pile up behind
                // each other.
                tape.Bytes.clear();
                JsonHandler::Write(tape, store);
            },
            [&] {
                // Reading moves along the tape, so each call has to go back to the start first.
                written.Rewind();
                Keep(JsonHandler::ReadStream<Store>(written).Stacks.Count());
            },
            [&] { Keep(JsonHandler::Hash(store)); },
            [&] { Keep(ParseJson(ToJsonText(tree)).MemberCount()); },
        });
        // The seconds come in the order of the functions above.
        return Times {seconds[0], seconds[1], seconds[2], seconds[3]};
    }();
    return times;
}

// Compares both directions at once: 30 us for the text against 4 us writing and 6 us reading give
// 3.
const AddFigure SerializerVsRapidJson("serializer.vs-rapidjson", "x",
    [] { return MeasureStore().JsonText / (MeasureStore().Write + MeasureStore().Read); });
const AddFigure HashVsWriting("hash.vs-writing", "x", [] { return MeasureStore().Write / MeasureStore().Hash; });
const AddFigure StoreWrite("serializer.write-us", "us", [] { return MeasureStore().Write * 1e6; });
const AddFigure StoreRead("serializer.read-us", "us", [] { return MeasureStore().Read * 1e6; });

} // namespace
