#include "Atlas.h"
#include "Support/Exception.h"

#include <atomic>
#include <fstream>
#include <iostream>
#include <thread>

namespace fs = std::filesystem;
using namespace ContentBuilder;

namespace {

constexpr auto GlyphFont = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf";

/// Paints on every processor; the first failure ends it.
std::vector<PaintedSprite> PaintAll(const std::vector<SpriteSource>& sprites)
{
    std::vector<PaintedSprite> painted(sprites.size());
    std::vector<std::exception_ptr> failures(sprites.size());
    std::atomic<size_t> next = 0;
    const auto paint = [&] {
        Painter painter(GlyphFont);
        for (size_t i = next++; i < sprites.size(); i = next++) {
            try {
                painted[i] = painter.Paint(sprites[i]);
            } catch (...) {
                failures[i] = std::current_exception();
            }
        }
    };
    std::vector<std::jthread> workers(std::min<size_t>(std::thread::hardware_concurrency(), sprites.size() / 8));
    for (std::jthread& worker : workers)
        worker = std::jthread(paint);
    paint();
    workers.clear();
    for (const std::exception_ptr& failure : failures) {
        if (failure)
            std::rethrow_exception(failure);
    }
    return painted;
}

} // namespace

/// Makes the textures and tables that the game ships with from the lists in the folder "sprites".
int main(int argumentCount, char** arguments)
{
    if (argumentCount != 3) {
        std::cerr << "usage: ContentBuilder <content folder> <output folder>\n";
        return 2;
    }
    const fs::path content = arguments[1], output = fs::path(arguments[2]) / "sprites";
    try {
        fs::remove_all(output);
        fs::create_directories(output);
        std::ofstream table(output / "table");
        for (const auto& entry : fs::directory_iterator(content / "sprites")) {
            if (entry.path().extension() != ".sprites")
                continue;
            const std::vector<SpriteSource> sprites = ReadSpriteList(entry.path());
            WriteAtlas(entry.path().stem(), sprites, PaintAll(sprites), output, table);
        }
        if (!table.flush())
            throw Support::Exception("The table of the sprites cannot be written.");
    } catch (const std::exception& failure) {
        std::cerr << "ContentBuilder: " << failure.what() << '\n';
        return 1;
    }
}
