/*
 * Builds a board of buttons from the sound files on disk and plays a sound when its button is
 * tapped. On waking it copies a heading per group and rows of buttons below it, and each button
 * remembers the path of its sound for Play. Play keeps two things between taps: the path of the
 * current music and the handle of the current loop.
 */
#include "CommonUI/Buttons/QorButton.h"
#include "Engine/Data/Describe.h"
#include "Engine/HeadlessWorld.h"

#include <set>

namespace Client {

using namespace QorCore;

/// Fills its object with a button for each sound that the build has rendered.
class SoundButtons final : public Engine::Component {
    DESCRIBED_CLASS(SoundButtons, Engine::Component);

protected:
    void OnWake() override
    {
        for (const auto& [group, names] : FindSounds()) {
            Copy(*_group, &Object()).Require<QorTextUI>().SetLiteralText(group);
            Engine::SceneObject* row = nullptr;
            for (const std::string& name : names) {
                constexpr size_t ButtonsInRow = 4;
                // A group begins without a row, and a full row makes way for a new one: nine names
                // give rows of 4, 4 and 1.
                if (!row || row->Children().size() == ButtonsInRow)
                    row = &Copy(*_row, &Object());
                QorButton& button = Copy(*_button, row);
                button.ButtonText()->SetLiteralText(name);
                // The path is stored in the handler by value, since group and name are gone when
                // the tap comes.
                button.OnClick = [this, path = "sounds/" + group + "/" + name] { Play(path); };
            }
        }
    }

private:
    /// The names in each group.
    static std::map<std::string, std::set<std::string>> FindSounds()
    {
        std::map<std::string, std::set<std::string>> groups;
        const std::filesystem::path shipped = Engine::HeadlessWorld::ContentFolders().front();
        for (const auto& entry : std::filesystem::recursive_directory_iterator(shipped / "sounds")) {
            if (entry.path().extension() == ".ogg")
                groups[entry.path().parent_path().filename()].insert(entry.path().stem());
        }
        return groups;
    }

    void Play(const std::string& path)
    {
        auto& resources = Engine::World::Current().Resources();
        if (const auto* music = resources.Load<MusicVariant>(path)) {
            // A second tap on the same music clears the path, and the null below then stops it.
            _music = _music == path ? "" : path;
            QorAudio::PlayMusic(_music.empty() ? nullptr : music);
            return;
        }
        // Only looping sounds fade in.
        const auto* effect = resources.Load<SfxVariant>(path);
        // Must be read before End, or a tap on a running loop would start it again. Any running
        // loop counts, also that of another button.
        const bool wasOn = _loop.Active();
        _loop.End();
        if (effect->FadeInDuration() == 0)
            QorAudio::PlaySfx(effect, MixerGroup::UiSfx);
        else if (!wasOn)
            _loop = QorAudio::PlaySfx(effect, MixerGroup::UiSfx, true);
    }

    Engine::Handle<Engine::SceneObject> _group;
    Engine::Handle<Engine::SceneObject> _row;
    Engine::Handle<QorButton> _button;
    std::string _music;
    SfxHandle _loop;
};

DESCRIBE_CLASS(SoundButtons)
{
    describe.Field("group", &SoundButtons::_group)
        .Field("row", &SoundButtons::_row)
        .Field("button", &SoundButtons::_button);
}

} // namespace Client
