using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Quests that the game makes up for its player. What they pay must be what can come out for his level.</summary>
static class RandomQuestEvents
{
    static RandomQuest Slot(Player player, int id) =>
        player.RandomQuests.Find(q => q.Id == id) ?? throw new Refusal($"There is no random quest {id}.");

    [Event("randomQuests.refresh", IsAutomatic = true)]
    static void Refresh(Request request)
    {
        foreach (var quest in request.Read<RandomQuest[]>("randomQuests"))
        {
            var slot = Slot(request.Player, quest.Id);
            if (slot.IsValid || !quest.IsValid || quest.IsClaimed || quest.Progress != 0) throw new Refusal($"Random quest {quest.Id} is running.");
            if (InfoRandomQuestTemplateList.GetTemplate(quest.Template) is not { enable: true } template)
                throw new Refusal($"There is no template {quest.Template}.");
            var isOnTheMap = quest.Mission >= -1 && quest.Mission <= KzMissionDefine.misssionCount && quest.Difficulty is >= -1 and <= 4;
            if (!isOnTheMap || (quest.Name1 + quest.Name2 + quest.Name3).Length > 200)
                throw new Refusal($"Random quest {quest.Id} is of no template's making.");
            for (var i = 0; i < Math.Min(3, template.rewards.Count); i++)
                if (!CanCome(template.rewards[i], quest.Reward(i), request.Player.Base.Level))
                    throw new Refusal($"Random quest {quest.Id} pays {quest.Reward(i)}.");
            quest.VictoriesBefore = Logbook.Of(request.Player).Victories;
            request.Player.RandomQuests[request.Player.RandomQuests.IndexOf(slot)] = quest;
        }
    }

    static bool CanCome(InfoReward kind, (int Amount, int Quality, string Name) drawn, int level)
    {
        var config = ConfigQuest._;
        return kind.clazz switch
        {
            RewardClazz.Account when kind.name == nameof(AccountType.Money) =>
                drawn.Amount >= 0 && drawn.Amount <= config.RandomQuestMoneyReward.Most(level, 0),
            RewardClazz.PlayerBaseExp => drawn.Amount >= 0 && drawn.Amount <= config.RandomQuestPlayerBaseExpReward.Most(level, 0),
            RewardClazz.Blueprint =>
                Has(config.RandomQuestBlueprintRewardQualityProb) && InfoGenericUnitResearch.Has(drawn.Name) &&
                    drawn.Amount >= 0 && drawn.Amount <= ConfigBlueprintRandom.Most(drawn.Quality),
            RewardClazz.Part => Has(config.RandomQuestPartRewardQualityProb) && drawn.Amount == 1 &&
                PartDefine.Exists(drawn.Name) && PartDefine.GetType(drawn.Name) != PartType.MainFrame
                && (drawn.Quality < PartQuality.Rare5 || PartDefine.GetDefaultQuality(drawn.Name) == drawn.Quality),
            _ => drawn.Amount == 0,
        };

        bool Has(Framework.TavoXmlProb<int>[] qualities) => Array.Exists(qualities, q => q.type == drawn.Quality && q.prob != 0);
    }

    [Event("randomQuests.progress", IsAutomatic = true)]
    static void Count(Request request)
    {
        var (old, id, progress) = request.Read<DailyQuestEvents.Progress>("randomQuestProgress");
        var slot = Slot(request.Player, id);
        if (!slot.IsValid) throw new Refusal($"Random quest {id} is over.");
        request.Expect(slot.Progress, old, $"progress of random quest {id}");
        slot.Progress = Math.Clamp(progress, slot.Progress, Math.Max(slot.Progress, InfoRandomQuestTemplateList.GetTemplate(slot.Template).count));
    }

    /// <summary>Leaves the slot free, so that the game makes up another one.</summary>
    [Event("randomQuests.claim", Records = Event.Gain)]
    static void Claim(Request request)
    {
        var slot = Slot(request.Player, request.Read<DailyQuestEvents.Claim>("randomQuestClaim").Id);
        if (!slot.IsValid || slot.IsClaimed || InfoRandomQuestTemplateList.GetTemplate(slot.Template) is not { } quest || slot.Progress < quest.count)
            throw new Refusal($"Random quest {slot.Id} is not to be claimed.");
        // All of them are done in battles. One can bring a lot of loot.
        var victories = quest.quest is QuestType.AnyBattleLoot or QuestType.MissionBattleLoot ? 1 : quest.count;
        if (Logbook.Of(request.Player).Victories < slot.VictoriesBefore + victories)
            throw new Refusal($"Random quest {slot.Id} was done without a battle.");
        request.MayGain(new Allowance().Add(quest.rewards.Select((reward, i) => i > 2 ? reward : Drawn(reward, slot.Reward(i)))));
        (slot.IsValid, slot.IsClaimed) = (false, true);
    }

    static InfoReward Drawn(InfoReward kind, (int Amount, int Quality, string Name) drawn)
    {
        var reward = kind.Clone();
        (reward.amount, reward.quality) = (drawn.Amount, drawn.Quality);
        if (RewardClazzHelper.IsNameVar(kind.clazz)) reward.name = drawn.Name;
        return reward;
    }
}
