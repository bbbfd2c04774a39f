-- Behind the help button of the growth quests. The text is shown by the page itself; a guide of the name "GrowthQuest"
-- and the quest's number goes on from there, where one was written.

GrowthQuestHelpGuide = {}

function GrowthQuestHelpGuide.Guide(number)
    TavoUIGuide.Show("GrowthQuest" .. number, nil)
end
