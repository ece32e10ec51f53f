#pragma once

namespace Engine {

class ClassInfo;
template <typename T> class ClassBuilder;

/// Stands at the head of every class that templates can name or that is added to an object: scene components and data
/// assets. The class says the rest once, in its .cpp file, with DESCRIBE_CLASS of "Describe.h". What follows the macro
/// is private.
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

/// Stands at the head of a plain record that fields can hold; DESCRIBE_RECORD says its fields.
#define DESCRIBED_RECORD(Type)                                                                                         \
public:                                                                                                                \
    using DescribedSelf = Type;                                                                                        \
    static constexpr const char* ClassName = #Type;                                                                    \
    static const ::Engine::ClassInfo& Class();                                                                         \
    static void Describe(::Engine::ClassBuilder<Type>& describe)

} // namespace Engine
