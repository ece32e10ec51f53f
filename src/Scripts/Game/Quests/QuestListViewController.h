#pragma once

#include "Core/Screens/ActivityView.h"
#include "QuestEntry.h"
#include "QuestListActivity.h"

namespace Client {

/// The quests in a list.
class QuestListViewController final : public ActivityView<QuestListActivity> {
    DESCRIBED_CLASS(QuestListViewController, ActivityView<QuestListActivity>);

public:
    void PrepareView() override;
    void RefreshView() override;

    QuestEntry& GetQuestEntry(int index) const { return *_questEntries[index]; }
    /// The first one with a level to play, or null.
    QuestEntry* FindOpenQuest() const;

private:
    QuestEntry& AddEntry() const;

    Engine::Handle<Engine::SceneObject> _content;
    Engine::Handle<QuestEntry> _questEntryTemplate;

    /// Without the locked slots.
    Support::List<Engine::Handle<QuestEntry>> _questEntries;
};

} // namespace Client
