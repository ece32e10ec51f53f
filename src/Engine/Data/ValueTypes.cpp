/*
 * Implements the operations on field values: reading them from template text, copying them and
 * visiting the values inside. The Read overloads for plain types check the whole text before they
 * assign, so a value that doesn't fit throws and leaves the field as it was. ReadableType wraps
 * them as the one ValueType object of each type. References are passed on to the builder, and the
 * functions for records go through the fields of a ClassInfo, whose types may be records again.
 */
#include "ValueTypes.h"

#include "Curve.h"
#include "Engine/Core/Copier.h"
#include "Engine/Math/Color.h"
#include "Engine/Math/Rect.h"
#include "TemplateBuilder.h"

#include <charconv>
#include <limits>

namespace Engine {

namespace {

const std::string& WordOf(const TemplateValue& source)
{
    if (source.IsList)
        throw TemplateException("a single value is expected, not a list");
    return source.Text;
}

template <typename T> T ReadNumber(std::string_view text)
{
    // The number must fill the whole text: for an integer "1.5" stops at the point and is refused,
    // as are an empty text, a leading "+" and a number out of the type's range.
    T number {};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size())
        throw TemplateException("\"" + std::string(text) + "\" is no fitting number");
    return number;
}

/// Numbers between commas: "300,120".
std::vector<float> ReadNumbers(const TemplateValue& source, size_t least, size_t most)
{
    std::vector<float> numbers;
    std::string_view rest = WordOf(source);
    // "300,120" gives 300, leaves "120", gives 120 and leaves nothing. A comma at the very end is
    // accepted, but an empty part between two commas is no number and throws. An empty text gives
    // no numbers, which the count refuses, as the callers want at least one.
    while (!rest.empty()) {
        const size_t end = std::min(rest.find(','), rest.size());
        numbers.push_back(ReadNumber<float>(rest.substr(0, end)));
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    if (numbers.size() < least || numbers.size() > most)
        throw TemplateException("\"" + source.Text + "\" has not the right count of numbers");
    return numbers;
}

// Serves the types without an overload of their own below; those overloads are preferred for their
// exact type.
template <typename T> void Read(T& value, const TemplateValue& source)
{
    value = ReadNumber<T>(WordOf(source));
}

void Read(bool& value, const TemplateValue& source)
{
    // WordOf comes first, so a list is refused before its unused text is looked at. Only these
    // exact lower-case words count.
    if (WordOf(source) != "true" && source.Text != "false")
        throw TemplateException("\"" + source.Text + "\" is neither true nor false");
    value = source.Text == "true";
}

void Read(std::string& value, const TemplateValue& source)
{
    value = WordOf(source);
}

void Read(Vector2& value, const TemplateValue& source)
{
    const auto numbers = ReadNumbers(source, 1, 2);
    // With one number, the first is also the last, so "5" sets both parts to 5.
    value = {numbers[0], numbers.back()};
}

/// One number sets all three, two leave the depth unchanged.
void Read(Vector3& value, const TemplateValue& source)
{
    const auto numbers = ReadNumbers(source, 1, 3);
    if (numbers.size() == 1)
        value = {numbers[0], numbers[0], numbers[0]};
    else
        value = {numbers[0], numbers[1], numbers.size() == 3 ? numbers[2] : value.Z};
}

void Read(Vector4& value, const TemplateValue& source)
{
    const auto numbers = ReadNumbers(source, 4, 4);
    value = {numbers[0], numbers[1], numbers[2], numbers[3]};
}

/// Degrees; a single number rotates in the plane.
void Read(Quaternion& value, const TemplateValue& source)
{
    const auto numbers = ReadNumbers(source, 1, 3);
    // The count check lets two numbers through, but they would leave open which axis is missing.
    if (numbers.size() == 2)
        throw TemplateException("a rotation has one number or three");
    value = numbers.size() == 1 ? Quaternion::AroundZ(numbers[0])
                                : Quaternion::FromEuler({numbers[0], numbers[1], numbers[2]});
}

void Read(Rect& value, const TemplateValue& source)
{
    const auto numbers = ReadNumbers(source, 4, 4);
    value = {{numbers[0], numbers[1]}, {numbers[2], numbers[3]}};
}

void Read(Color& value, const TemplateValue& source)
{
    const std::optional<Color> color = Color::Parse(WordOf(source));
    if (!color)
        throw TemplateException("\"" + source.Text + "\" is no colour like #ffd24a");
    value = *color;
}

/// Points as time:value, between commas: "0:0,0.3:1.2,1:1".
void Read(Curve& value, const TemplateValue& source)
{
    std::vector<Curve::Key> points;
    std::string_view rest = WordOf(source);
    // For "0:0,0.3:1.2" the points are 0 with 0 and 0.3 with 1.2. A point with a second colon
    // fails too, because "1.2:3" is no whole number text. The order of the times isn't checked
    // here, and an empty text passes no points on.
    while (!rest.empty()) {
        const size_t end = std::min(rest.find(','), rest.size());
        const std::string_view point = rest.substr(0, end);
        const size_t colon = point.find(':');
        if (colon == std::string_view::npos)
            throw TemplateException("\"" + std::string(point) + "\" is no point of a curve like 0.3:1.2");
        points.push_back({ReadNumber<float>(point.substr(0, colon)), ReadNumber<float>(point.substr(colon + 1))});
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    value = Curve::Through(points);
}

template <typename T> class ReadableType final : public PlainType<T> {
public:
    void Read(void* value, const TemplateValue& source, TemplateBuilder&) const override
    {
        // The qualified name is needed because the member Read hides the free functions. It also
        // means that an overload must be declared above this class to be found.
        Engine::Read(*static_cast<T*>(value), source);
    }
};

} // namespace

// Defines TypeOf for one type. The static object is created at the first call and exists once per
// type, which comparing types by address relies on.
#define ENGINE_VALUE_TYPE(T)                                                                                           \
    template <> const ValueType& TypeOf<T>()                                                                           \
    {                                                                                                                  \
        static const ReadableType<T> type;                                                                             \
        return type;                                                                                                   \
    }
ENGINE_VALUE_TYPES
#undef ENGINE_VALUE_TYPE

void ValueType::Visit(void* value, const ValueType& type, const std::function<void(void*)>& function) const
{
    // Covers types that contain no other values. A type that does must override this, or the
    // values inside it are skipped.
    if (&type == this)
        function(value);
}

void ReferenceType::Read(void* value, const TemplateValue& source, TemplateBuilder& builder) const
{
    builder.Refer(*this, value, source);
}

void ReferenceType::Copy(void* to, const void* from, const CopyContext& copy) const
{
    EngineObject* target = Get(from);
    // When a button that refers to its own label is copied, the copy refers to the copied label. A
    // target outside the copied objects, or null, is taken over unchanged.
    if (EngineObject* inner = target ? copy.Find(*target) : nullptr)
        Set(to, inner);
    else
        SetSame(to, from);
}

int ReadEnum(const TemplateValue& source, const Support::EnumInfo& names)
{
    if (const std::optional<int> value = names.Parse(WordOf(source)))
        return *value;
    throw TemplateException("\"" + source.Text + "\" is no " + names.TypeName());
}

void ReadRecord(void* record, const ClassInfo& info, const TemplateValue& source, TemplateBuilder& builder)
{
    // Each entry is tried on its own, so a mistake in one is logged and the others are still read.
    // Fields without an entry keep their value. If the source is no list at all, ItemsOf throws to
    // the caller instead.
    for (const TemplateValue::Item& entry : ItemsOf(source)) {
        builder.TryEntry(entry, [&] {
            const Field* field = info.FindField(entry.Name);
            if (!field)
                throw TemplateException(std::string(info.Name) + " has no such field");
            field->Type->Read(field->In(record), entry.Value, builder);
        });
    }
}

void CopyFields(void* to, const void* from, const ClassInfo& info, const CopyContext& copy)
{
    // Fields with another use are left as they are in the target. Both pointers must be records of
    // the class that the info describes.
    for (const Field& field : info.Fields) {
        if (field.UsedFor == Field::Use::Saved)
            field.Type->Copy(field.In(to), field.In(from), copy);
    }
}

void VisitFields(void* owner, const ClassInfo& info, const ValueType& type, const std::function<void(void*)>& function)
{
    // The same choice of fields as in CopyFields, so a visitor sees the values that a copy would
    // carry over.
    for (const Field& field : info.Fields) {
        if (field.UsedFor == Field::Use::Saved)
            field.Type->Visit(field.In(owner), type, function);
    }
}

bool ReadEntry(const ValueType& type, void* value, const TemplateValue::Item& source, TemplateBuilder& builder)
{
    // The false result lets a containing type notice that the entry wasn't read, since the
    // exception ends in TryEntry.
    return builder.TryEntry(source, [&] { type.Read(value, source.Value, builder); });
}

const std::vector<TemplateValue::Item>& ItemsOf(const TemplateValue& source)
{
    // A single word isn't taken as a list of one; an empty list is fine. The result refers into
    // the source, which must outlive it.
    if (!source.IsList)
        throw TemplateException("a list is expected, not \"" + source.Text + "\"");
    return source.Items;
}

} // namespace Engine
