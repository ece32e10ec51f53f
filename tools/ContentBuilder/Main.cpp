/*
 * Turns the sprite lists of a content folder into picture files and one table. The old output is
 * deleted first, then the lists are read, the sprites are painted and written on several threads,
 * and the lines that come back are put into the table. The table comes last, so a sprite that
 * fails leaves no table behind.
 */
#include "SpriteFile.h"
#include "Support/Exception.h"

#include <atomic>
#include <fstream>
#include <iostream>
#include <set>
#include <thread>

namespace fs = std::filesystem;
using namespace ContentBuilder;

namespace {

constexpr auto GlyphFont = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf";

std::vector<SpriteSource> ReadAll(const fs::path& folder)
{
    std::vector<SpriteSource> sprites;
    std::set<std::string> names;
    for (const auto& entry : fs::directory_iterator(folder)) {
        if (entry.path().extension() != ".sprites")
            continue;
        for (SpriteSource& sprite : ReadSpriteList(entry.path())) {
            // WriteSprite names its file after the sprite, so a name must be unique across the
            // lists, too.
            if (!names.insert(sprite.Name).second)
                throw Support::ArgumentException("two lists have a sprite \"" + sprite.Name + "\"");
            sprites.push_back(std::move(sprite));
        }
    }
    return sprites;
}

/// Paints the sprites on all processors and returns the lines of the table. Throws the first failure.
std::vector<std::string> WriteAll(const std::vector<SpriteSource>& sprites, const fs::path& folder)
{
    // A thread writes only to the slots whose index it drew from the counter, so no lock is needed
    // and the lines keep the order of the sprites.
    std::vector<std::string> lines(sprites.size());
    std::vector<std::exception_ptr> failures(sprites.size());
    std::atomic<size_t> next = 0;
    const auto write = [&] {
        // One painter for each thread, because a FreeType face holds the glyph that was loaded
        // last.
        Painter painter(GlyphFont);
        for (size_t i = next++; i < sprites.size(); i = next++) {
            try {
                lines[i] = WriteSprite(sprites[i], painter.Paint(sprites[i]), folder);
            } catch (...) {
                failures[i] = std::current_exception();
            }
        }
    };
    // The calling thread works as well, so zero workers are fine: 7 sprites give 7 / 8 = 0, and 40
    // sprites on 16 processors give 5.
    std::vector<std::jthread> workers(std::min<size_t>(std::thread::hardware_concurrency(), sprites.size() / 8));
    for (std::jthread& worker : workers)
        worker = std::jthread(write);
    write();
    // Joins the threads. The failures and lines must not be read before.
    workers.clear();
    for (const std::exception_ptr& failure : failures) {
        if (failure)
            std::rethrow_exception(failure);
    }
    return lines;
}

} // namespace

/// Makes the pictures and the table that the game ships with from the lists in the folder "sprites".
int main(int argumentCount, char** arguments)
{
    if (argumentCount != 3) {
        std::cerr << "usage: ContentBuilder <content folder> <output folder>\n";
        return 2;
    }
    const fs::path content = arguments[1], output = arguments[2];
    try {
        for (const char* folder : {"sprites", "textures"})
            fs::remove_all(output / folder);
        const std::vector<SpriteSource> sprites = ReadAll(content / "sprites");
        const std::vector<std::string> lines = WriteAll(sprites, output);
        std::ofstream table(output / "sprites/table");
        for (const std::string& line : lines)
            table << line;
        // The stream keeps its error state, so this check also covers the opening and the lines
        // above.
        if (!table.flush())
            throw Support::Exception("The table of the sprites cannot be written.");
    } catch (const std::exception& failure) {
        std::cerr << "ContentBuilder: " << failure.what() << '\n';
        return 1;
    }
}
