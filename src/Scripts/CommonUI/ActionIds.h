#pragma once

#include "Engine/Interface/Rectangle.h"

namespace Client {

/// Names an element of the screen for tests: "Home.Play". No two active elements may have the same; the second one
/// fails in every frame until the first has gone.
class UniqueActionId final : public Engine::Component {
    DESCRIBED_CLASS(UniqueActionId, Engine::Component);

public:
    /// The active element of that name, or null.
    static UniqueActionId* GetAt(const std::string& id);
    static bool ContainsKey(const std::string& id) { return GetAt(id); }

    const std::string& Id() const { return _id; }
    /// A new id takes effect in the next frame.
    void SetId(std::string id);

    Engine::Rectangle& Rectangle() const { return *Engine::Rectangle::Of(Object()); }

protected:
    void OnFrame() override;
    void OnDisable() override { Deregister(); }

private:
    void Register(const std::string& id);
    void Deregister();

    std::string _id;
    bool _isRegistered = false;
};

/// The same for elements that share a name, like the entries of a list. They are numbered by their places: from the top
/// of the screen down, and in a row from right to left.
class DynamicActionId final : public Engine::Component {
    DESCRIBED_CLASS(DynamicActionId, Engine::Component);

public:
    /// Counted from 0; null when there is none.
    static DynamicActionId* GetAt(const std::string& id, int number);
    static bool ContainsKey(const std::string& id, int number);
    /// Counted from the top alone; -1 when no active element has its name.
    static int IndexOf(const DynamicActionId& element);

    const std::string& Id() const { return _id; }
    void SetId(std::string id);

    Engine::Rectangle& Rectangle() const { return *Engine::Rectangle::Of(Object()); }

protected:
    void OnEnable() override { Register(_id); }
    void OnDisable() override { Deregister(); }

private:
    void Register(const std::string& id);
    void Deregister();

    std::string _id;
    bool _isRegistered = false;
};

} // namespace Client
