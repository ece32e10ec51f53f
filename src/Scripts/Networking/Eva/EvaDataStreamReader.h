#pragma once

#include "Networking/Eva/EvaBufferReader.h"
#include "Networking/Eva/EvaConstants.h"
#include "Networking/Eva/IEvaDataStreamReader.h"

#include <array>

namespace Networking {

/// What the readers of both formats share. They differ in how arrays and objects end, in keys and in strings.
class EvaDataStreamReader : public IEvaDataStreamReader {
public:
    using DataNodeType = Support::DataNodeType;

    void SetInput(std::span<const uint8_t> input) override;
    void PostDecode() override { }
    void Read(const Support::ValueType& type, void* value, bool assumeObject) final;
    using IEvaDataStreamReader::Read;

    Support::DataNodeType CurrentType() const final
    {
        const Support::DataNodeType type = (*_nodeTypes)[_evaType];
        if (type == UnknownType) [[unlikely]]
            ThrowUnknownType();
        return type;
    }
    Support::DataNodeType ReadType() final
    {
        _currentKey.reset();
        _evaType = _input.ReadByte();
        const Support::DataNodeType type = CurrentType();
        _depth -= type == Support::DataNodeType::EndOfData;
        return type;
    }

    void ReadNull() final { Consume(_evaType == Eva::TypeNull, "null"); }
    bool ReadBoolean() final
    {
        Consume(_evaType == Eva::TypeTrue || _evaType == Eva::TypeFalse, "boolean");
        return _evaType == Eva::TypeTrue;
    }
    int64_t ReadInt() final
    {
        _currentKey.reset();
        switch (_evaType) {
        case Eva::TypeByte:
            return int8_t(_input.ReadByte());
        case Eva::TypeInt16:
            return _input.ReadInt16();
        case Eva::TypeInt32:
            return _input.ReadInt32();
        case Eva::TypeInt64:
            return _input.ReadInt64();
        default:
            ThrowUnexpected("integer");
        }
    }
    double ReadFloat() final
    {
        Consume(_evaType == Eva::TypeDouble, "float");
        return _input.ReadDouble();
    }
    void ReadObjectStart() final
    {
        Consume(_evaType == Eva::TypeObject, "object");
        Enter();
    }
    void ReadArrayStart() final
    {
        Consume(_evaType == Eva::TypeArray, "array");
        Enter();
    }
    void SkipCurrentValue() final;
    /// The next bytes as they are, without a type in front.
    std::string_view ReadRawString(int length) { return _input.ReadString(length); }

protected:
    using Eva = Eva1Constants;

    /// The kinds of node by type byte.
    using NodeTypes = std::array<Support::DataNodeType, 256>;
    static constexpr Support::DataNodeType UnknownType = Support::DataNodeType(-1);

    /// Those that both formats have.
    static consteval NodeTypes SharedNodeTypes()
    {
        NodeTypes types;
        types.fill(UnknownType);
        types[Eva::TypeNull] = Support::DataNodeType::Null;
        types[Eva::TypeFalse] = types[Eva::TypeTrue] = Support::DataNodeType::Boolean;
        types[Eva::TypeByte] = types[Eva::TypeInt16] = types[Eva::TypeInt32] = types[Eva::TypeInt64]
            = Support::DataNodeType::Int;
        types[Eva::TypeDouble] = Support::DataNodeType::Float;
        types[Eva::TypeShortString] = types[Eva::TypeLongString] = Support::DataNodeType::String;
        types[Eva::TypeArray] = Support::DataNodeType::Array;
        types[Eva::TypeObject] = Support::DataNodeType::Object;
        return types;
    }

    explicit EvaDataStreamReader(const NodeTypes& nodeTypes) : _nodeTypes(&nodeTypes) { }

    /// Passes the reader to the serializer as its concrete class, which spares virtual calls.
    virtual void ReadRoot(const Support::ValueType& type, void* value, bool assumeObject) = 0;

    [[noreturn]] void ThrowUnexpected(const char* what) const;
    static std::string Hex(uint8_t byte);

    EvaBufferReader _input;
    /// The type byte of the pending value.
    uint8_t _evaType = Eva::TypeNull;
    /// The key of a value that is still to be read.
    std::optional<std::string_view> _currentKey;
    /// How many arrays and objects are open.
    int _depth = 0;

private:
    void Consume(bool isExpected, const char* what)
    {
        _currentKey.reset();
        if (!isExpected) [[unlikely]]
            ThrowUnexpected(what);
    }
    void Enter()
    {
        if (++_depth > Support::MaxDataDepth) [[unlikely]]
            ThrowTooDeep();
    }

    [[noreturn]] void ThrowUnknownType() const;
    [[noreturn]] static void ThrowTooDeep();

    const NodeTypes* _nodeTypes;
};

} // namespace Networking
