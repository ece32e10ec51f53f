#pragma once

#include "EngineObject.h"

namespace Engine {

/// Something loaded from the content and shared: a sprite, texture, material, sound or data asset. Its name is the last
/// part of its path.
class Asset : public EngineObject {
    DESCRIBED_CLASS(Asset, EngineObject);

public:
    /// Empty for assets made at run time.
    const std::string& Path() const { return _path; }
    void SetPath(std::string path);

    /// Does a part of the work that the first use would do; false when nothing is left. Asynchronous loads call it.
    virtual bool WarmUp() { return false; }

private:
    std::string _path;
};

/// A record of settings without a scene object, written as a template file: style sheets, configurations.
class DataAsset : public Asset {
    DESCRIBED_CLASS(DataAsset, Asset);

protected:
    friend class Copier;
    friend class TemplateBuilder;

    /// Called when the file or a copy has filled the fields.
    virtual void OnRestored() { }
};

/// A new asset with the same saved fields, which belongs to the world until it is destroyed.
DataAsset& CopyAsset(const DataAsset& original);
template <std::derived_from<DataAsset> T> T& Copy(const T& original)
{
    return static_cast<T&>(CopyAsset(original));
}

} // namespace Engine
