/*
 * Builds one small page per case, runs FindUnreadableTexts on it and compares the first fault with
 * the expected part of its message. An empty Fault stands for a page on which nothing may be
 * found.
 */
#include "UnreadableTexts.h"

#include "WidgetWorld.h"

/// The walks rely on it to find texts that are hard to read.
TEST(UnreadableTexts, AreFound)
{
    struct Case {
        const char* Widgets;
        const char* Fault;
    };
    // Tiny fails because 12 is below the smallest size of 20. "Beyond the edge" is centred at 540
    // + 500 = 1040 of 1080 pixels, so it runs over the right edge.
    const Case cases[] = {
        {"    Panel :paper size=400,200\n        Text :text text=\"Fine words\" size=380,60\n", ""},
        {"    Text :text text=Unbreakable size=60,400 fontSize=30 shrinks=false\n", "breaks inside a word"},
        {"    Text :text text=Tiny fontSize=12\n", "is too small: 12"},
        {"    Text :label text=\"Beyond the edge\" at=500,0\n", "is cut"},
        {"    Window size=200 + Rectangle + Mask\n        Text :label text=\"Behind a curtain\"\n", "is cut"},
        {"    Panel :paper size=100,200\n        Text :label text=\"Much too long\"\n", "runs out of Panel"},
        {"    A :label text=First\n    B :label text=Second\n", "lies below \"Second\""},
        {"    Text :label text=Covered\n    Icon size=60 + Image sprite=gold\n", "lies below Page/Icon Image"},
        // A list may end in the middle of a line, and a dialog hides what lies beneath.
        {"    List :list size=400,200\n        .Content\n            Text :text text=Row size=300,60 + LayoutElement\n"
         "            More :text text=Row size=300,600\n",
            ""},
        {"    Text :label text=First\n    Sheet :paper size=600\n        Title :label text=Second\n", ""},
    };
    for (const Case& test : cases) {
        Client::WidgetWorld world(test.Widgets);
        const std::vector<std::string> faults = Client::FindUnreadableTexts(world);
        const std::string first = faults.empty() ? "" : faults[0];
        EXPECT_NE(first.find(test.Fault), std::string::npos) << test.Widgets << first;
        // An empty Fault is found in any string, so this comparison is what fails when a page
        // without faults gets one.
        EXPECT_EQ(first.empty(), !*test.Fault) << test.Widgets << first;
    }
}
