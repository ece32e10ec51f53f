#pragma once

#include "ValueType.h"

#include <optional>
#include <string_view>

namespace Engine {

/// "field=value", where the field may be a path: "Label.text".
struct TemplateField {
    std::string Path;
    TemplateValue Value;
};

/// "+ Class field=value ..."
struct TemplateComponent {
    std::string Class;
    std::vector<TemplateField> Fields;
    int Line = 0;
};

/// "Name :template field=value ..." with everything that is indented below it.
struct TemplateNode {
    std::string Name;
    /// The template that it copies, or empty.
    std::string Uses;
    /// ".Name" changes something inside the used template instead of adding a child.
    bool IsOverride = false;
    std::vector<TemplateField> Fields;
    std::vector<TemplateComponent> Components;
    std::vector<TemplateNode> Children;
    int Line = 0;
};

/// A parsed template file, in which classes, fields and values are still text. content/README.md explains the syntax.
struct TemplateFile {
    std::vector<TemplateNode> Objects;
    /// Building blocks for this file, and the whole of a file called "presets".
    std::vector<TemplateNode> Presets;
    /// "$name = value"
    std::vector<TemplateField> Constants;
    /// A file with a component at its root describes a data asset.
    std::optional<TemplateComponent> Asset;

    /// Throws a TemplateException that names the line.
    static TemplateFile Parse(std::string_view text);
};

} // namespace Engine
