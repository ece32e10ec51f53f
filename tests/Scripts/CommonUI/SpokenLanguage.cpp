/*
 * Switches the language of a test world by changing its device. For the name "Longer" it first
 * rewrites the English file in the world, row by row, with stretched texts. That name is no
 * language of its own, so the device is then set to English and finds the longer texts.
 */
#include "SpokenLanguage.h"

#include "Engine/Host/Host.h"
#include "Support/CsvRowReader.h"
#include "Support/Text.h"

namespace Client {

/// Doubles each third letter outside of arguments, tags and markers.
static std::string Lengthen(const std::string& text)
{
    std::string longer;
    int letters = 0;
    for (size_t i = 0; i < text.size();) {
        const size_t begin = i;
        const bool isMarkup = text[i] == '{' || text[i] == '<' || text[i] == '[';
        const bool isLetter = std::isalpha(static_cast<unsigned char>(text[i]));
        // Markup is copied whole up to the next closing sign of any kind; without one, the rest of
        // the text is copied.
        if (isMarkup)
            i = std::min(text.find_first_of("}>]", i), text.size() - 1) + 1;
        else
            Support::NextCharacter(text, i);
        longer += text.substr(begin, i - begin);
        // Letters 0, 3, 6 and so on are doubled: "Battle" becomes "Bbatttle".
        if (isLetter && letters++ % 3 == 0)
            longer += Support::ToLowerAscii(text.substr(begin, 1));
    }
    return longer;
}

void SpeakLanguage(Engine::HeadlessWorld& world, const std::string& name)
{
    using QorCore::LanguageType;
    const auto language = Support::ParseEnum<LanguageType>(name).value_or(LanguageType::English);
    if (name == "Longer") {
        const std::string english = *world.Resources().ReadFile("Languages/English.csv");
        Support::CsvRowReader reader(english);
        std::string longer = "KEY,TEXT\n";
        // Skips the old header, since a new one has been written already.
        reader.ReadRow();
        while (const auto row = reader.ReadRow()) {
            // Quotes within a text are doubled, as CSV demands, and rows without a text are
            // dropped.
            if (row->size() > 1)
                longer += (*row)[0] + ",\"" + Support::ReplaceAll(Lengthen((*row)[1]), "\"", "\"\"") + "\"\n";
        }
        world.AddFile("Languages/English.csv", longer);
    }
    auto& host = world.Part<Engine::Host>();
    Engine::Device device = host.Device();
    device.Language = QorCore::Language::GetISOCode(language);
    host.SetDevice(device);
}

} // namespace Client
