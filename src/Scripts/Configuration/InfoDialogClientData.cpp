/*
 * Ties the stored field "pages" to the list of dialog pages.
 */
#include "Configuration/InfoDialogClientData.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(InfoDialogClientData)
{
    describe.Field("pages", &InfoDialogClientData::Pages);
}

} // namespace Client
