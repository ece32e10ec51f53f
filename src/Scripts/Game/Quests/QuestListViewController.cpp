/*
 * Builds the list from copies of one template: first the quests of the activity, then the slots
 * that aren't available yet. RefreshView throws away the old entries and starts anew, so a pointer
 * from FindOpenQuest is good only until the next refresh.
 */
#include "QuestListViewController.h"

#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

DESCRIBE_CLASS(QuestListViewController)
{
    describe.Field("content", &QuestListViewController::_content)
        .Field("entry", &QuestListViewController::_questEntryTemplate);
}

void QuestListViewController::PrepareView()
{
    SetOnCloseButtonClick([this] { Activity().Close(); });
}

void QuestListViewController::RefreshView()
{
    QorCore::UiTools::DestroyAllChildrenImmediate(*_content);
    // These handles point to the entries just destroyed, so they have to go with them.
    _questEntries.Clear();
    for (const auto& quest : Activity().Quests()) {
        QuestEntry& entry = AddEntry();
        entry.Init(quest, [this](const QuestEntry::Quest& touched) { Activity().OpenQuestView(touched); });
        _questEntries.Add(entry);
    }
    const GameLogic::GameProgress& progress = Activity().Progress();
    for (const auto& rotation : progress.GetConfig()->Quests->QuestRotations) {
        // A disabled rotation gets no entry at all. The inactive entries stay out of
        // _questEntries, so FindOpenQuest can't return one of them.
        if (rotation->Enabled && !rotation->IsAvailable(progress))
            AddEntry().InitInactive(rotation->LevelUnlocked, rotation->SlotId);
    }
}

QuestEntry& QuestListViewController::AddEntry() const
{
    return Copy(*_questEntryTemplate, _content.Get());
}

QuestEntry* QuestListViewController::FindOpenQuest() const
{
    for (const auto& entry : _questEntries) {
        if (entry->State() == QuestEntry::EntryState::Active)
            return entry.Get();
    }
    return nullptr;
}

} // namespace Client
