using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Quests that the game makes up for its player. What they pay must be what can come out for the player's level.</summary>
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
            if (!CanCome(quest, request.Player.Base.Level)) throw new Refusal($"Random quest {quest.Id} fits no template.");
            var template = InfoRandomQuestTemplateList.GetTemplate(quest.Template);
            if (template.quest == QuestType.Mission3Star && StarChart.Stars(request.Player, quest.Difficulty, quest.Mission) >= 3)
                throw new Refusal($"Mission {quest.Mission} has its stars.");
            // The game has one quest of each kind at a time. Only those for victories in any mission come more than once, to fill free slots.
            if (template.quest != QuestType.AnyMissionBattleWin && request.Player.RandomQuests.Exists(other =>
                other.IsValid && InfoRandomQuestTemplateList.GetTemplate(other.Template)?.quest == template.quest))
                request.Doubt(new Refusal($"A second random quest {template.quest}."));
            CheckLuck(request, template, quest);
            quest.Earned = 0;
            request.Player.RandomQuests[request.Player.RandomQuests.IndexOf(slot)] = quest;
        }
    }

    /// <summary>Whether the game can make up such a quest for a player of this level.</summary>
    public static bool CanCome(RandomQuest quest, int level) =>
        InfoRandomQuestTemplateList.GetTemplate(quest.Template) is { enable: true } template &&
        quest.Mission >= -1 && quest.Mission <= KzMissionDefine.misssionCount && quest.Difficulty is >= -1 and <= 4 &&
        (quest.Name1 + quest.Name2 + quest.Name3).Length <= 200 &&
        template.rewards.Take(3).Index().All(reward => CanCome(reward.Item, quest.Reward(reward.Index), level));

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

    // Checks what the quest pays against the player's luck, since good parts and many blueprints are rare rewards, and those of one ship, too.
    static void CheckLuck(Request request, InfoRandomQuestTemplate template, RandomQuest quest)
    {
        var rules = ConfigQuest._;
        var luck = Luck.Of(request.Player);
        for (var i = 0; i < Math.Min(3, template.rewards.Count); i++)
        {
            var (_, quality, name) = quest.Reward(i);
            if (template.rewards[i].clazz == RewardClazz.Part)
            {
                luck.NoteDraw(request, "quest's part", rules.RandomQuestPartRewardQualityProb, quality);
                if (quality >= PartQuality.Rare5) luck.NoteNames(request, "quest's part", PartDefine.GetWEAll(quality).Odds, [name]);
            }
            if (template.rewards[i].clazz == RewardClazz.Blueprint)
            {
                luck.NoteDraw(request, "quest's blueprints", rules.RandomQuestBlueprintRewardQualityProb, quality);
                var ships = InfoGenericUnitResearch.researchDict.Values;
                luck.NoteNames(request, "quest's blueprints", ships.Select(ship => (ship.name, ship.prob / ships.Sum(other => other.prob))), [name]);
            }
        }
    }

    // Whether the mission has its three stars, which may have come before the quest was looked at.
    static bool HasStars(Player player, RandomQuest slot, InfoQuest quest) =>
        quest.quest == QuestType.Mission3Star && StarChart.Stars(player, slot.Difficulty, slot.Mission) >= 3;

    [Event("randomQuests.progress", IsAutomatic = true)]
    static void Count(Request request)
    {
        var (old, id, progress) = request.Read<DailyQuestEvents.Progress>("randomQuestProgress");
        var slot = Slot(request.Player, id);
        if (!slot.IsValid) throw new Refusal($"Random quest {id} is over.");
        request.Expect(slot.Progress, old, $"progress of random quest {id}");
        slot.Progress = Math.Clamp(progress, slot.Progress, Math.Max(slot.Progress, InfoRandomQuestTemplateList.GetTemplate(slot.Template).count));
    }

    /// <summary>Pays for a quest and leaves its slot free, so that the game makes up another one.</summary>
    [Event("randomQuests.claim", Records = Event.Gain)]
    static void Claim(Request request)
    {
        var slot = Slot(request.Player, request.Read<DailyQuestEvents.Claim>("randomQuestClaim").Id);
        if (!slot.IsValid || InfoRandomQuestTemplateList.GetTemplate(slot.Template) is not { } quest || slot.Progress < quest.count)
            throw new Refusal($"Random quest {slot.Id} is not to be claimed.");
        if (slot.Earned < quest.count && !HasStars(request.Player, slot, quest))
            request.Doubt(new Refusal($"Random quest {slot.Id}, {quest.quest}, was done without its battles."));
        request.MayGain(new Allowance().AddMade(Rewards(quest, slot), ContentLevels.Of(ConfigCLevel._.RandomQuest, request.Player)));
        slot.IsValid = false;
        slot.IsClaimed = true;
    }

    /// <summary>What the quest pays, with what was drawn for its player.</summary>
    static IEnumerable<InfoReward> Rewards(InfoQuest template, RandomQuest quest) =>
        template.rewards.Select((reward, i) => i > 2 ? reward : Drawn(reward, quest.Reward(i)));

    static InfoReward Drawn(InfoReward kind, (int Amount, int Quality, string Name) drawn)
    {
        var reward = kind.Clone();
        reward.amount = drawn.Amount;
        reward.quality = drawn.Quality;
        if (RewardClazzHelper.IsNameVar(kind.clazz)) reward.name = drawn.Name;
        return reward;
    }
}
