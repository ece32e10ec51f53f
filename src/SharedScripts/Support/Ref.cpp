#include "Support/Ref.h"

namespace Support {

void RefOwner::Release(RefBlock* block)
{
    if (block->Count.fetch_sub(1, std::memory_order_acq_rel) == 1)
        block->Destroy(block);
}

} // namespace Support
