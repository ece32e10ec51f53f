/*
 * Fills one entry of a quest's level list with its number, difficulty, status and a preview of its
 * reward. Init is the way in: it sets texts and colours, hands the status to ShowStatus and,
 * unless the level is completed, the reward to SetupRewardPreview. That one takes a bag from
 * GetPreview, shows the icon and stars of its first item, and puts the description behind the
 * reward button. Nothing here watches the progress, so a changed status shows up only after
 * another Init.
 */
#include "QuestLevelEntry.h"

#include "CommonUI/Pictures/RarityStars.h"
#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Texts/Language.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Common/CostsAndRewards/RewardDescriptionHelper.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "QorCore/UI/UiTools.h"
#include "Support/DeterministicRandom.h"

#include <cmath>
#include <numbers>

namespace Client {

using namespace GameLogic;
using QorCore::Task;
using QorCore::UiTools;

DESCRIBE_CLASS(QuestLevelEntry)
{
    describe.Field("button", &QuestLevelEntry::_button)
        .Field("face", &QuestLevelEntry::_levelButtonImage)
        .Field("number", &QuestLevelEntry::_levelNumberText)
        .Field("difficulty", &QuestLevelEntry::_difficultyText)
        .Field("glow", &QuestLevelEntry::_glowImage)
        .Field("locked", &QuestLevelEntry::_lockedContents)
        .Field("open", &QuestLevelEntry::_unlockedContents)
        .Field("completed", &QuestLevelEntry::_completedContents)
        .Field("trail", &QuestLevelEntry::_trail)
        .Field("travelled", &QuestLevelEntry::_travelled)
        .Field("reward", &QuestLevelEntry::_rewardContainer)
        .Field("rewardButton", &QuestLevelEntry::_rewardButton)
        .Field("rewardFace", &QuestLevelEntry::_rewardButtonImage)
        .Field("rewardIcon", &QuestLevelEntry::_rewardIcon)
        .Field("rewardStars", &QuestLevelEntry::_rewardStarsParent)
        .Inject("activityManager", &QuestLevelEntry::_activityManager)
        .Inject("gameProgressManager", &QuestLevelEntry::_gameProgressManager)
        .Inject("configurationManager", &QuestLevelEntry::_configurationManager);
}

void QuestLevelEntry::Init(const QuestClientData& look, const MixedRewardConfiguration& reward, int levelIndex,
    LevelStatus status, std::function<void(int)> onClick)
{
    // The reward preview below reads the injected managers, so they have to be in place first.
    EnsureInjection();
    const bool isOpen = status == LevelStatus::Unlocked;
    // The index counts from 0 and the texts from 1, so index 0 is shown as stage 1.
    _levelNumberText->SetFormattedKey("quests.level.stage", {levelIndex + 1});
    _levelNumberText->Object().SetActive(isOpen);
    _difficultyText->SetKey(Language::GetQuestDifficulty(levelIndex + 1));
    _button->SetIsInteractable(isOpen);
    // The index is bound into the handler, so one callback can serve a whole list and still learn
    // which level was tapped.
    _button->OnClick = [levelIndex, onClick = std::move(onClick)] { onClick(levelIndex); };

    // The colour goes before ShowStatus, which sets the alpha of the same image. In the other
    // order the colour could undo the fading of a completed level.
    _levelButtonImage->SetColor(look.ContentBackgroundColor);
    _rewardButtonImage->SetColor(look.ContentBackgroundColor);
    // The first level has no level before it, so no line leads to it.
    _trail->Object().SetActive(levelIndex > 0);
    ShowStatus(status);
    // ShowStatus has hidden the reward of a completed level, so there is nothing to prepare.
    if (status != LevelStatus::Completed)
        SetupRewardPreview(reward);
}

static Engine::Routine Breathe(Engine::Handle<Engine::Image> glow)
{
    constexpr float Seconds = 2;
    while (true) {
        // The sine rises and falls within one round: phase 0 gives alpha 0, phase 0.5 gives 1, and
        // phase 1 gives 0 again. A round therefore ends where the next one begins, without a jump.
        co_yield Task::SoftTween(
            Seconds, [glow](float phase) { UiTools::SetAlpha(*glow, std::sin(phase * std::numbers::pi_v<float>)); });
    }
}

void QuestLevelEntry::ShowStatus(LevelStatus status) const
{
    constexpr float CompletedAlpha = 0.2f;
    const bool isOpen = status == LevelStatus::Unlocked, isCompleted = status == LevelStatus::Completed;
    _lockedContents->SetActive(status == LevelStatus::Locked);
    _unlockedContents->SetActive(isOpen);
    _completedContents->SetActive(isCompleted);
    _rewardContainer->SetActive(!isCompleted);
    UiTools::SetAlpha(*_levelButtonImage, isCompleted ? CompletedAlpha : 1);
    // The line counts as travelled once the level it leads to is open, not just when that level is
    // completed. For a locked level it keeps the colour it had.
    if (status != LevelStatus::Locked)
        _trail->SetColor(_travelled);
    _glowImage->Object().SetActive(isOpen);
    if (isOpen)
        QorCore::StartTask(*_glowImage, Breathe(_glowImage));
}

// ---- The reward ----------------------------------------------------------------------------------------------------

/// The rarest possible items, or a draw with a fixed seed when there are none, so that the preview never changes.
Bag QuestLevelEntry::GetPreview(const MixedRewardConfiguration& reward) const
{
    constexpr int PreviewSeed = 1111;
    const GameProgress& progress = _gameProgressManager->CurrentProgress();
    const LogicConfiguration& rules = *_configurationManager->LogicConfiguration();
    const Bag items = reward.GetPossibleRandomItems(rules, progress, true);
    if (!items.IsEmpty())
        return items;
    // The generator lives for this call alone, so a preview uses up no numbers of another random
    // sequence.
    auto random = Support::DeterministicRandom::WithSeed(PreviewSeed);
    return reward.Draw(random, rules, progress);
}

void QuestLevelEntry::SetupRewardPreview(const MixedRewardConfiguration& reward)
{
    const Bag preview = GetPreview(reward);
    // First needs at least one item. Without one, the icon, the stars and the button's handler
    // stay as they were.
    if (preview.IsEmpty())
        return;
    const LogicConfiguration& rules = *_configurationManager->LogicConfiguration();
    // This refers into the local bag, so it must not be captured by the handler below, which
    // outlives the bag. The handler takes the description by value instead.
    const EntityConfigId& best = preview.Contents.First().Id;
    _rewardIcon->SetSprite(IconsConfiguration::GetEntityIcon(best));
    ShowRarityStars(_rewardStarsParent.Get(), best, rules);
    // Built from the whole reward configuration, not from the previewed bag, so the box isn't
    // limited to the item on the icon.
    const QorCore::TextKey description = QorCore::TextKey::Paragraphs(
        {"quests.rewards.description", RewardDescriptionHelper::GetRewardConfigurationDescription(reward, rules)});
    // The handler goes through this entry to reach the manager and the button, so it is tied to
    // the entry's life.
    _rewardButton->OnClick = Engine::WhileAlive(this, [this, description] {
        _activityManager->ShowInformationBox("quests.rewards.info_title", description, _rewardButton->Rectangle());
    });
}

} // namespace Client
