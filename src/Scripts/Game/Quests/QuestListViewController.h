#pragma once

#include "Core/Screens/ActivityView.h"
#include "QuestEntry.h"
#include "QuestListActivity.h"

namespace Client {

/// The postcards of the quests, one below the other.
class QuestListViewController final : public ActivityView<QuestListActivity> {
    DESCRIBED_CLASS(QuestListViewController, ActivityView<QuestListActivity>);

public:
    void PrepareView() override;
    void RefreshView() override;

    QuestEntry& GetQuestEntry(int index) const { return *_questEntries[index]; }
    /// The first one that has a level to play; null when there is none.
    QuestEntry* FindOpenQuest() const;

private:
    QuestEntry& AddEntry() const;

    Engine::Handle<Engine::SceneObject> _content;
    Engine::Handle<QuestEntry> _questEntryTemplate;

    /// Without those that are still locked.
    Support::List<Engine::Handle<QuestEntry>> _questEntries;
};

} // namespace Client
