/*
 * Replays the portal's spawn effect by switching its object off, then on, since activation
 * restarts it.
 */
#include "Game/BattleField/Portal.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(Portal)
{
    describe.Field("spawn", &Portal::_portalSpawn);
}

void Portal::TriggerPortalSpawnAnimation()
{
    _portalSpawn->SetActive(false);
    _portalSpawn->SetActive(true);
}

} // namespace Client
