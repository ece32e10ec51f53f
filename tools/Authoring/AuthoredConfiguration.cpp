/*
 * Turns authored JSON files into one LogicConfiguration. Each file is parsed, checked for repeated
 * members and rewritten by FileReader, which fills gaps from templates, expands short forms and
 * turns fixed-point numbers into their raw integers. Merge then joins the results into one tree,
 * from which the fields of the configuration are read one by one. ReadConfigurationToCheck stops
 * there, while ReadConfiguration also calls Init. What FileReader refuses is thrown as an
 * Exception whose text starts with the file name and the path to the value.
 */
#include "AuthoredConfiguration.h"

#include "Support/Json/JsonHandler.h"
#include "Support/Json/ValueReader.h"
#include "Support/Text.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <rapidjson/error/en.h>
#include <set>
#include <sstream>

namespace Authoring {

using namespace Support;

namespace {

std::string ReadText(const std::filesystem::path& path)
{
    std::ifstream file(path);
    std::ostringstream text;
    text << file.rdbuf();
    // An empty file passes this test, since inserting nothing marks text as failed and not file;
    // the parser refuses it later.
    if (!file)
        throw Exception("Cannot read " + path.string());
    return text.str();
}

// The view points into the value, for short texts even into the value's own storage. Copy it
// before the value is moved, removed or overwritten.
std::string_view NameOf(const JsonValue& text)
{
    return {text.GetString(), text.GetStringLength()};
}

/// The name of a list item in messages.
std::string NameOfItem(const JsonValue& item, rapidjson::SizeType position)
{
    // An item with the id "oak" becomes "[oak]"; one without a text as id becomes "[2]" at
    // position 2.
    const JsonValue* const id = item.IsObject() ? FindMember(item, "id") : nullptr;
    return "[" + (id && id->IsString() ? std::string(NameOf(*id)) : std::to_string(position)) + "]";
}

/// The parser keeps both of two members with the same name, and readers only find the first.
void RefuseRepeatedMembers(const JsonValue& node, const std::string& place)
{
    if (node.IsArray()) {
        for (rapidjson::SizeType i = 0; i < node.Size(); ++i)
            RefuseRepeatedMembers(node[i], place + NameOfItem(node[i], i));
        return;
    }
    if (!node.IsObject())
        return;
    std::set<std::string_view> names;
    for (const auto& member : node.GetObject()) {
        // Only the file name at the front ends with a space, so the first member follows it
        // without a dot: "a.json: Trees[oak].Price".
        const std::string inner = place + (place.ends_with(' ') ? "" : ".") + std::string(NameOf(member.name));
        if (!names.insert(NameOf(member.name)).second)
            throw Exception(inner + " is written twice");
        RefuseRepeatedMembers(member.value, inner);
    }
}

/// Turns one authored file into the form that the serializer reads.
class FileReader {
public:
    // The shared templates may be null. Only the pointer is kept, so they must outlive the reader.
    FileReader(const std::filesystem::path& path, const JsonValue* sharedTemplates)
        : _place(path.filename().string() + ": "), _document(ParseFile(path)), _sharedTemplates(sharedTemplates)
    {
    }

    JsonDocument Read()
    {
        // The templates are taken out first, or ReadRecord would refuse them as an unknown member.
        // Read finally moves the document out, so a reader serves for one call.
        if (JsonValue* templates = Find(_document, "templates")) {
            _templates = std::move(*templates);
            _document.EraseMember("templates");
        }
        ReadRecord(JsonInfoOf<GameLogic::LogicConfiguration>(), _document, false);
        return std::move(_document);
    }

private:
    /// Adds a step to the place in messages while it lives.
    class Step {
    public:
        Step(FileReader& reader, const std::string& step) : _place(reader._place), _length(_place.size())
        {
            _place += step;
        }
        // Cutting back to the old length works because steps end in the reverse order of their
        // creation, also when an exception passes through.
        ~Step() { _place.resize(_length); }

    private:
        std::string& _place;
        size_t _length;
    };

    // The reason continues the place, as in "a.json: Trees[oak].Price a number is due".
    [[noreturn]] void Fail(const std::string& reason) const { throw Exception(_place + " " + reason); }

    static JsonValue* Find(JsonValue& node, std::string_view name)
    {
        return const_cast<JsonValue*>(FindMember(node, name));
    }

    // A template of the file itself hides a shared one of the same name.
    const JsonValue* FindTemplate(std::string_view name) const
    {
        const JsonValue* const own = FindMember(_templates, name);
        return own || !_sharedTemplates ? own : FindMember(*_sharedTemplates, name);
    }

    /// Copies the members that the record lacks from the other one and returns their names.
    std::vector<std::string> TakeMissing(JsonValue& node, const JsonValue& source)
    {
        if (!source.IsObject())
            Fail("a template is an object, or a list of them");
        std::vector<std::string> taken;
        for (const auto& member : source.GetObject()) {
            if (Find(node, NameOf(member.name)))
                continue;
            // Both parts are deep copies in this document's memory, because the source may belong
            // to the shared templates and is needed unchanged for other records. A member that the
            // record already has is kept as it is, even if it is an object with fewer members than
            // the source's.
            node.AddMember(JsonValue(member.name, Allocator()), JsonValue(member.value, Allocator()), Allocator());
            taken.emplace_back(NameOf(member.name));
        }
        return taken;
    }

    /// Returns the names of the members that were copied.
    std::vector<std::string> TakeFromTemplates(JsonValue& node)
    {
        std::vector<std::string> all;
        const auto take = [&](const JsonValue& source) {
            const std::vector<std::string> taken = TakeMissing(node, source);
            all.insert(all.end(), taken.begin(), taken.end());
        };
        const auto takeNamed = [&] {
            // "like" is removed before the template is copied, so that the template's own "like"
            // can come in and be followed next. If a record is like "a" and "a" is like "b", it
            // takes from "a" first and from "b" only what is still missing.
            while (const JsonValue* like = Find(node, "like")) {
                const std::string name(NameOf(*like));
                node.RemoveMember("like");
                const JsonValue* const source = FindTemplate(name);
                if (!source)
                    Fail("there is no template \"" + name + "\"");
                take(*source);
            }
        };
        takeNamed();
        // The template named after the member comes last and so yields to the record and to the
        // templates it names.
        if (const JsonValue* usual = FindTemplate(_memberName)) {
            if (usual->IsArray() && !usual->Empty())
                usual = &(*usual)[std::min(_position, usual->Size() - 1)];
            take(*usual);
            takeNamed();
        }
        return all;
    }

    /// Parts of a record can refer to other parts of it.
    void TakeFromNeighbours(JsonValue& node)
    {
        for (auto& member : node.GetObject()) {
            const JsonValue* const like = member.value.IsObject() ? Find(member.value, "like") : nullptr;
            const std::string name(like && like->IsString() ? NameOf(*like) : "");
            const JsonValue* const neighbour = Find(node, name);
            // Without such a neighbour "like" stays in place, and TakeFromTemplates looks for a
            // template of that name when the member itself is read. A neighbour therefore goes
            // before a template of the same name.
            if (!neighbour || !neighbour->IsObject())
                continue;
            member.value.RemoveMember("like");
            TakeMissing(member.value, *neighbour);
            // The neighbour has not been read yet and lacks what its usual template will give it,
            // so that is added here too.
            if (const JsonValue* const usual = FindTemplate(name))
                TakeMissing(member.value, *usual);
        }
    }

    // Checks the value against its type and rewrites it in place. Fixed-point numbers are scaled
    // here, so a value must pass through only once.
    void ReadValue(const ValueType& type, JsonValue& node, const JsonOptions& options)
    {
        switch (type.Kind) {
        case ValueKind::Fix:
            node.SetInt64(RawOf(node));
            return;
        case ValueKind::FixVector2:
            if (!node.IsArray() || node.Size() != 2)
                Fail("two numbers are due");
            node[0].SetInt64(RawOf(node[0]));
            node[1].SetInt64(RawOf(node[1]));
            return;
        case ValueKind::Int32:
        case ValueKind::Int64:
            // The parser stores 2.0 and 1e3 as floating-point numbers, so both are refused here.
            if (!node.IsInt64())
                Fail("a whole number is due");
            return;
        case ValueKind::Bool:
            if (!node.IsBool())
                Fail("true or false is due");
            return;
        case ValueKind::Enum:
            if (!options.EnumAsInt && !(node.IsString() && type.Names().Parse(NameOf(node))))
                Fail("a name of " + type.Names().TypeName() + " is due");
            return;
        case ValueKind::String:
        case ValueKind::ConfigId:
            if (!node.IsString())
                Fail("a text is due");
            return;
        case ValueKind::List:
        case ValueKind::Set:
        case ValueKind::Dictionary:
            return ReadItems(type, node, options);
        case ValueKind::Reference:
        case ValueKind::Optional:
            return ReadValue(*type.Element, node, options);
        case ValueKind::Record:
            return ReadRecord(type.Info(), node, true);
        default:
            return;
        }
    }

    int64_t RawOf(const JsonValue& node) const
    {
        // The test for a number comes first because GetDouble requires one. It accepts whole
        // numbers too, so 3 and 3.0 give the same raw value.
        if (!node.IsNumber() || std::fabs(node.GetDouble()) > 2e9)
            Fail("a number is due");
        return Fix::FromDouble(node.GetDouble()).GetRaw();
    }

    void ReadItems(const ValueType& type, JsonValue& node, const JsonOptions& options)
    {
        // A single value stands for a list of one, so 5 becomes [5]. An array is taken as the list
        // itself: one FixVector2 in a list still needs both pairs of brackets.
        if (!node.IsArray())
            Wrap(node, JsonValue(rapidjson::kArrayType));
        rapidjson::SizeType position = 0;
        std::set<std::string> names;
        for (JsonValue& item : node.GetArray()) {
            const Step step(*this, NameOfItem(item, position));
            // Set before the item is read, since its templates are chosen by it. The count itself
            // is a local variable because lists inside the item overwrite the field.
            _position = position++;
            ReadValue(*type.Element, item, {.EnumAsInt = options.EnumAsInt});
            // Keys are compared after the item was read, so one that came from a template counts,
            // and fixed-point keys 1 and 1.0 are the same.
            if (options.ItemKeyFieldName
                && !names.insert(ToJsonText(*FindMember(item, options.ItemKeyFieldName))).second)
                Fail("is there twice");
        }
    }

    /// Wraps the value where a list or record is expected.
    void Wrap(JsonValue& node, JsonValue outer, std::string_view name = {})
    {
        // The value must be moved out before the node is overwritten. The outer value's kind
        // decides whether it becomes an item or a member.
        JsonValue inner = std::move(node);
        node = std::move(outer);
        if (node.IsArray())
            node.PushBack(inner, Allocator());
        else
            node.AddMember(JsonValue(name.data(), rapidjson::SizeType(name.size()), Allocator()), inner, Allocator());
    }

    /// A record must be complete; the root and its direct members may be spread over several files.
    void ReadRecord(const JsonInfo& declared, JsonValue& node, bool isWhole)
    {
        // A bare value stands for the first field: 5 becomes {"X": 5} if that field is X. A class
        // with a type tag has the tag as its first field, so this short form is refused there.
        if (!node.IsObject()) {
            if (declared.HasTypeTag())
                Fail("an object is due");
            Wrap(node, JsonValue(rapidjson::kObjectType), declared.Fields[0].Name);
        }
        // Both steps must come before the loop below. They copy values as they were written,
        // whereas the loop scales fixed-point numbers, and a copy taken afterwards would be scaled
        // twice. The type tag may also come from a template, so the concrete class is looked up
        // only after them.
        const std::vector<std::string> taken = TakeFromTemplates(node);
        TakeFromNeighbours(node);
        const JsonInfo& info = declared.HasTypeTag() ? ConcreteInfo(declared, node) : declared;
        for (auto member = node.MemberBegin(); member != node.MemberEnd();) {
            const std::string name(NameOf(member->name));
            const JsonFieldInfo* const field = info.Find(name);
            // A template may serve several classes. Members that a class does not know are skipped.
            if (name.starts_with("//") || (!field && std::find(taken.begin(), taken.end(), name) != taken.end())) {
                // Erasing returns the position of the next member, hence no increment. Names that
                // start with "//" serve as remarks, which plain JSON lacks.
                member = node.EraseMember(member);
                continue;
            }
            const Step step(*this, _place.ends_with(' ') ? name : "." + name);
            if (!field)
                Fail("is no member of " + std::string(info.ClassName));
            // The name must be restored for the next item of a list. After the first item of
            // "Trees" has read its "Price", the second must find the template "Trees" again, not
            // "Price".
            const std::string outerName = std::exchange(_memberName, name);
            ReadMember(*field, member->value, isWhole);
            _memberName = outerName;
            ++member;
        }
        for (const JsonFieldInfo& field : info.Fields) {
            if (isWhole && !field.Options.IsOptional && !Find(node, field.Name))
                Fail("\"" + std::string(field.Name) + "\" is missing");
        }
    }

    // Incomplete records stay allowed down through members that are records without a type tag.
    // Everything else goes to ReadValue, which demands complete records from there on.
    void ReadMember(const JsonFieldInfo& field, JsonValue& value, bool isInWhole)
    {
        const JsonInfo* const part = isInWhole ? nullptr : RecordInfoOf(*field.Type);
        if (part && !part->HasTypeTag())
            return ReadRecord(*part, value, false);
        ReadValue(*field.Type, value, field.Options);
    }

    const JsonInfo& ConcreteInfo(const JsonInfo& declared, JsonValue& node)
    {
        // The tag is written as a name, which is parsed to the number that selects the class.
        const JsonFieldInfo& tag = declared.Fields[0];
        const JsonValue* const value = Find(node, tag.Name);
        if (!value || !value->IsString())
            Fail("\"" + std::string(tag.Name) + "\" is missing");
        const std::optional<int> number = tag.Type->Names().Parse(NameOf(*value));
        if (!number)
            Fail("there is no " + tag.Type->Names().TypeName() + " \"" + std::string(NameOf(*value)) + "\"");
        return declared.GetTypeByTag(&*number);
    }

    // Everything added to the tree must use this allocator, as its memory moves along with the
    // document that Read returns.
    JsonDocument::AllocatorType& Allocator() { return _document.GetAllocator(); }

    std::string _place;
    /// The innermost member that is being read.
    std::string _memberName;
    // The index of the list item read last, which picks the entry in a list of templates.
    rapidjson::SizeType _position = 0;
    JsonDocument _document;
    // Its contents lie in the memory of _document.
    JsonValue _templates;
    const JsonValue* const _sharedTemplates;
};

/// Adds a file's members to those of the other files.
void Merge(JsonValue& target, const JsonValue& source, JsonDocument::AllocatorType& allocator, const std::string& place)
{
    // Only objects are joined. A list or plain value that occurs in two files is refused, so no
    // file silently overrides another. Copies are deep because the source document ends after its
    // merge.
    for (const auto& member : source.GetObject()) {
        const std::string name(NameOf(member.name));
        auto* const known = const_cast<JsonValue*>(FindMember(target, name));
        if (!known)
            target.AddMember(JsonValue(member.name, allocator), JsonValue(member.value, allocator), allocator);
        else if (known->IsObject() && member.value.IsObject())
            Merge(*known, member.value, allocator, place + name + ".");
        else
            throw Exception(place + name + " stands in another file too");
    }
}

} // namespace

JsonDocument ParseFile(const std::filesystem::path& path)
{
    const std::string name = path.filename().string();
    const std::string text = ReadText(path);
    JsonDocument document;
    // The document copies its texts, so it can outlive this buffer, and the buffer stays unchanged
    // for counting lines below.
    document.Parse<rapidjson::kParseFullPrecisionFlag>(text.data(), text.size());
    if (document.HasParseError()) {
        const auto line = 1 + std::count(text.begin(), text.begin() + long(document.GetErrorOffset()), '\n');
        throw Exception(
            name + " line " + std::to_string(line) + ": " + rapidjson::GetParseError_En(document.GetParseError()));
    }
    if (!document.IsObject())
        throw Exception(name + ": the file holds no object");
    RefuseRepeatedMembers(document, name + ": ");
    return document;
}

std::vector<std::filesystem::path> JsonFilesIn(const std::filesystem::path& folder)
{
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".json")
            files.push_back(entry.path());
    }
    // The directory iterator promises no order; sorting keeps the choice of the file named in
    // messages the same on each run.
    std::sort(files.begin(), files.end());
    return files;
}

// The result holds copies of what it took, so the shared templates are needed only during the
// call.
JsonDocument ReadFile(const std::filesystem::path& file, const JsonValue* sharedTemplates)
{
    return FileReader(file, sharedTemplates).Read();
}

Ref<GameLogic::LogicConfiguration> ReadConfigurationToCheck(const std::vector<std::filesystem::path>& files)
{
    // Only the file name counts, not the folder. The first such file supplies the shared
    // templates, and none of them is merged as configuration.
    const auto isTemplates = [](const std::filesystem::path& file) { return file.filename() == "templates.json"; };
    const auto shared = std::find_if(files.begin(), files.end(), isTemplates);
    const JsonDocument templates = shared != files.end() ? ParseFile(*shared) : JsonDocument();

    JsonDocument whole;
    whole.SetObject();
    for (const auto& file : files) {
        if (!isTemplates(file)) {
            Merge(whole, ReadFile(file, FindMember(templates, "templates")), whole.GetAllocator(),
                file.filename().string() + ": ");
        }
    }

    // Not read as a whole, since the root would then initialise itself.
    const auto config = New<GameLogic::LogicConfiguration>();
    for (const JsonFieldInfo& field : JsonInfoOf<GameLogic::LogicConfiguration>().Fields) {
        const JsonValue* const value = FindMember(whole, field.Name);
        // Each field of the root must be present, even one that is marked as optional.
        if (!value)
            throw Exception("No file holds \"" + std::string(field.Name) + "\"");
        JsonHandler::ReadTree(*field.Type, field.In(config.Get()), *value);
    }
    return config;
}

Ref<GameLogic::LogicConfiguration> ReadConfiguration(const std::vector<std::filesystem::path>& files)
{
    Ref<GameLogic::LogicConfiguration> config = ReadConfigurationToCheck(files);
    config->Init();
    return config;
}

// Follows the dotted names in each file as written, without templates, and stops at the first "["
// or space. For "Trees.Oak[2].Price" it returns the first file with "Oak" inside "Trees"; if there
// is none, the result is empty.
std::string FileWith(const std::vector<std::filesystem::path>& files, const std::string& place)
{
    for (const auto& file : files) {
        const JsonDocument document = ParseFile(file);
        const JsonValue* node = &document;
        for (size_t start = 0; node && start < place.size();) {
            // Without a further separator the search gives npos, which min turns into the end of
            // the text.
            const size_t end = std::min(place.find_first_of(".[ ", start), place.size());
            node = FindMember(*node, place.substr(start, end - start));
            if (end == place.size() || place[end] != '.')
                break;
            start = end + 1;
        }
        if (node)
            return file.filename().string();
    }
    return "";
}

} // namespace Authoring
