#include "GameLogic/Battle/BattleOperations.h"
#include "Networking/Messages/AccountMessages.h"
#include "Networking/SocialCredentials.h"
#include "Scripts/Commerce/Customer.h"
#include "Scripts/Core/PlayedGame.h"
#include "Scripts/Core/ScriptedPlayer.h"

#include <atomic>
#include <iostream>
#include <random>
#include <sys/mman.h>
#include <sys/wait.h>

// Plays the game, kills it at a random moment and starts it again on the same device. Each game is a fork of this
// process, which starts faster than a new program.

using namespace Client;
using Engine::DataFolder;
using Networking::UpdateProgressReason;
using std::chrono::microseconds;
using std::chrono::steady_clock;

namespace {

constexpr auto Usage = R"(usage: KilledPlayer plays|buys|moves <server's port> <server's pin> <times> [<seed>]

Whoever plays does all that players do. Whoever buys pays with money, and dies before it is delivered. Whoever moves
plays by turns on two devices, and now and then takes one's account to the other.
)";

void Check(bool condition, const std::string& complaint)
{
    if (!condition)
        throw std::runtime_error(complaint);
}

/// What the server knows of a player.
struct Account {
    char Player[32];
    /// The last version that is known to be saved. No later start may have an older one.
    std::atomic<int> Acknowledged;
    /// The last version that the server can have.
    std::atomic<int> Possible;
};

/// Shared by all processes, so it survives the games.
struct Witness {
    Account& AccountOf(const std::string& player)
    {
        const auto found = std::find_if(std::begin(Accounts), std::end(Accounts),
            [&](const Account& account) { return !*account.Player || account.Player == player; });
        Check(found != std::end(Accounts), "There are too many accounts");
        player.copy(found->Player, sizeof found->Player - 1);
        return *found;
    }

    std::atomic<bool> IsPlaying;
    Account Accounts[20];
    /// The platform's account, through which each device finds the other one's player.
    char PlatformAccount[32];

    // For purchases.

    int Purchases;
    int FirstGems;
    int FirstCards;
    int PaidGems;
    int PaidPacks;
    bool IsBuyingPack;
};

/// Signs in with the platform's account and keeps either its player or the current one. Continues with that player.
void ChangeAccount(PlayedGame& game, const std::string& platformAccount, bool takesOther)
{
    const auto credentials = Support::New<Networking::GooglePlayCredentials>();
    credentials->SocialId = GameLogic::SocialLoginId(platformAccount);
    credentials->GoogleAuthCode = Support::StringPIIWrapper("code");
    Networking::SocialLoginRequest request;
    request.SocialLogin = credentials;
    request.SwitchAction = takesOther ? Networking::SwitchAccountAction::ReplaceCurrentWithCloud
                                      : Networking::SwitchAccountAction::ReplaceCloudWithCurrent;
    std::optional<Networking::SocialLoginResult> result;
    game.Connector->SendMainServiceRequest<Networking::SocialLoginResponse>(
        request, [&](const auto& answer) { result = answer.Result; }, nullptr);
    game.RunUntil([&] { return result.has_value(); });
    if (result != Networking::SocialLoginResult::Switched)
        return;
    const size_t progressesBefore = game.Reasons.size();
    game.Get<Conductor>().SwitchAccount();
    game.RunUntil([&] { return game.Reasons.size() > progressesBefore; });
}

/// Plays until the game is killed. With looksOnly it does nothing but check the progress, and returns.
void Play(const DataFolder& device, int port, const std::string& pin, int seed, Witness& witness, bool looksOnly,
    bool changesAccount)
{
    // Mails that come with a start can add two versions.
    for (Account& account : witness.Accounts)
        account.Possible += 2;
    PlayedGame game(device, port, pin);
    GameProgressManager& manager = game.Player;
    const auto checkVersion = [&]() -> Account& {
        for (const UpdateProgressReason reason : game.Reasons) {
            // With two devices, what this one hasn't sent is lost once the other one has played.
            const bool isExpected = reason == UpdateProgressReason::NotChanged
                || reason == UpdateProgressReason::FastForward
                || (changesAccount && reason == UpdateProgressReason::HistoryConflict);
            Check(isExpected, "The server had another progress: " + Support::ToText(reason));
        }
        Account& account = witness.AccountOf(game.Connector->PlayerId().ToString());
        Check(manager.ProgressVersion() >= account.Acknowledged, "The player has lost something");
        Check(manager.ProgressVersion() <= account.Possible, "Something has happened twice");
        return account;
    };
    checkVersion();
    witness.IsPlaying = true;
    ScriptedPlayer player(manager, seed);
    do {
        if (changesAccount && !looksOnly && ++seed % 4 == 0)
            ChangeAccount(game, witness.PlatformAccount, seed % 8 == 0);
        Account& account = checkVersion();
        // One version for the next action, one for a mail that the server may send.
        account.Possible = manager.ProgressVersion() + 2;
        if (!looksOnly) {
            manager.KeepAlive();
            player.Act();
            // A finished battle is saved before the server confirms it.
            const auto request = manager.PendingRequestForServerInput();
            if (!changesAccount && request.As<GameLogic::FinishBattleOperation>()) {
                manager.PersistState();
                account.Acknowledged = manager.ProgressVersion();
            }
            if (seed % 3 == 0)
                game.World.Part<Engine::Host>().SetPaused(true);
            game.World.Part<Engine::Host>().SetPaused(false);
        }
        // The clock must not run ahead of the server's.
        game.RunUntil([frames = 0]() mutable { return ++frames > 8; });
        if (manager.GetUnsentOperations().IsEmpty())
            account.Acknowledged = manager.ProgressVersion();
    } while (!looksOnly || !manager.GetUnsentOperations().IsEmpty());
    checkVersion();
}

/// Checks that every purchase was delivered exactly once. Since the last call only one kind of product was bought.
void TakeStock(Customer& game, Witness& witness)
{
    game.PlayUntilDelivered();
    (witness.IsBuyingPack ? witness.PaidPacks : witness.PaidGems)
        = game.Store.SoldCount() - (witness.IsBuyingPack ? witness.PaidGems : witness.PaidPacks);
    if (game.Store.SoldCount() == 0) {
        witness.FirstGems = game.CountGems();
        witness.FirstCards = game.CountCards();
    }
    const int gems = game.CountGems() - witness.FirstGems;
    const int cards = game.CountCards() - witness.FirstCards;
    Check(gems == 100 * witness.PaidGems && cards == 3 * witness.PaidPacks,
        std::to_string(gems) + " gems and " + std::to_string(cards) + " cards for " + std::to_string(witness.PaidGems)
            + " bags and " + std::to_string(witness.PaidPacks) + " packs");
}

/// Buys once and measures the time that it takes. Then buys again and is killed within that time.
void Buy(const DataFolder& device, int port, const std::string& pin, int seed, Witness& witness, bool looksOnly)
{
    Customer game(device, port, pin);
    TakeStock(game, witness);
    witness.Purchases = game.Store.SoldCount();
    if (looksOnly)
        return;
    const auto buy = [&] {
        witness.IsBuyingPack = !witness.IsBuyingPack;
        game.Buy(witness.IsBuyingPack ? Customer::Pack : Customer::Gems);
        return steady_clock::now();
    };
    const auto start = buy();
    TakeStock(game, witness);
    const auto duration = std::chrono::duration_cast<microseconds>(steady_clock::now() - start);
    game.AwaitStore();
    const auto death = buy() + microseconds(seed % duration.count());
    std::thread([death] {
        std::this_thread::sleep_until(death);
        kill(getpid(), SIGKILL);
    }).detach();
    game.RunUntil([] { return false; });
}

/// An object in memory that is shared with all processes forked later.
template <typename T> T& Share()
{
    return *new (mmap(nullptr, sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) T();
}

/// Adds the number of operations or purchases to the sum. False when a game has found a fault, which it has printed.
bool KillAndStartAgain(const std::string& deeds, int port, const std::string& pin, int times, int firstSeed,
    std::atomic<int>& allOperations)
{
    const bool buys = deeds == "buys", moves = deeds == "moves";
    constexpr int GamesOnEachDevice = 10;
    auto& witness = Share<Witness>();
    std::minstd_rand random(firstSeed);
    std::optional<DataFolder> devices[2];
    microseconds startTime {};
    int operations = 0;
    for (int game = 0; game < times; ++game) {
        const int place = game % GamesOnEachDevice;
        const bool isLast = place == GamesOnEachDevice - 1 || game == times - 1;
        if (place == 0) {
            for (auto& device : devices)
                device.emplace("");
            new (&witness) Witness();
            Support::BsonObjectId::GenerateRandom().ToString().copy(
                witness.PlatformAccount, sizeof witness.PlatformAccount - 1);
        }
        witness.IsPlaying = false;
        const int seed = int(random() % 1'000'000);
        const auto start = steady_clock::now();
        const pid_t id = fork();
        if (id == 0) {
            try {
                const DataFolder& device = *devices[moves ? game % 2 : 0];
                if (buys)
                    Buy(device, port, pin, seed, witness, isLast);
                else
                    Play(device, port, pin, seed, witness, isLast, moves);
            } catch (const std::exception& failure) {
                std::cerr << "Game " << game << ", seed " << seed << ": " << failure.what() << std::endl;
                _exit(1);
            }
            _exit(0);
        }
        int status = 0;
        if (!isLast && !buys) {
            if (startTime == microseconds()) {
                while (!witness.IsPlaying && waitpid(id, &status, WNOHANG) == 0)
                    std::this_thread::sleep_for(microseconds(100));
                startTime = std::chrono::duration_cast<microseconds>(steady_clock::now() - start);
            }
            // Some are killed before they have started.
            std::this_thread::sleep_until(start + microseconds(random() % (2 * startTime.count())));
            kill(id, SIGKILL);
        }
        waitpid(id, &status, 0);
        if (WIFEXITED(status) && WEXITSTATUS(status) != 0)
            return false;
        if (!isLast)
            continue;
        operations += witness.Purchases;
        for (const Account& account : witness.Accounts)
            operations += account.Acknowledged;
    }
    std::cout << times << " games, " << operations << (buys ? " purchases" : " operations") << std::endl;
    allOperations += operations;
    return true;
}

} // namespace

/// Recording where memory was allocated would take half of the time.
extern "C" const char* __asan_default_options()
{
    return "malloc_context_size=0:detect_leaks=0";
}

int main(int count, char** arguments)
{
    const std::string deeds = count < 5 ? "" : arguments[1];
    if (deeds != "plays" && deeds != "buys" && deeds != "moves") {
        std::cerr << Usage;
        return 2;
    }
    constexpr int PlayersAtOnce = 5;
    const int times = std::stoi(arguments[4]) / PlayersAtOnce;
    const int seed = count > 5 ? std::stoi(arguments[5]) : 1;
    // Deleted at the end, with everything that killed games leave behind.
    const DataFolder rubbish("");
    setenv("TMPDIR", rubbish.Path().c_str(), 1);
    // Written once, for all games.
    ShipTestConfiguration(rubbish.Path());
    auto& operations = Share<std::atomic<int>>();
    for (int player = 0; player < PlayersAtOnce; ++player) {
        if (fork() == 0)
            _exit(KillAndStartAgain(deeds, std::stoi(arguments[2]), arguments[3], times, seed + player, operations)
                    ? 0
                    : 1);
    }
    int result = 0;
    for (int status = 0; wait(&status) > 0;)
        result |= status;
    return result == 0 && operations > 0 ? 0 : 1;
}
