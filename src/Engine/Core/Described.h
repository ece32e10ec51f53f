#pragma once

namespace Engine {

class ClassInfo;
template <typename T> class ClassBuilder;

/// Goes first in every class that templates can name or that is added to an object: scene components and data assets.
/// DESCRIBE_CLASS of "Describe.h" lists the fields in the .cpp file. Members after the macro are private.
#define DESCRIBED_CLASS(Type, BaseType)                                                                                \
public:                                                                                                                \
    using Self = Type;                                                                                                 \
    using Base = BaseType;                                                                                             \
    static const ::Engine::ClassInfo& Class();                                                                         \
    const ::Engine::ClassInfo& GetClass() const override                                                               \
    {                                                                                                                  \
        return Class();                                                                                                \
    }                                                                                                                  \
                                                                                                                       \
private:                                                                                                               \
    friend ::Engine::ClassBuilder<Type>;                                                                               \
    static void Describe(::Engine::ClassBuilder<Type>& describe)

/// Goes first in a plain record that fields can hold; DESCRIBE_RECORD lists its fields.
#define DESCRIBED_RECORD(Type)                                                                                         \
public:                                                                                                                \
    using DescribedSelf = Type;                                                                                        \
    static constexpr const char* ClassName = #Type;                                                                    \
    static const ::Engine::ClassInfo& Class();                                                                         \
    static void Describe(::Engine::ClassBuilder<Type>& describe)

} // namespace Engine
