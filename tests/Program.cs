using Lampwarden.Tests.Campaign;
using Lampwarden.Tests.Content;
using Lampwarden.Tests.Drive;

// The tests themselves are run by the test runner; this is for what needs the real program.
return args switch
{
    ["drive", var script, var pictures, .. var options] => Driver.Play(script, pictures, options),
    ["campaign", .. var options] => CampaignRun.Play(options),
    ["bench"] => BattleBench.Run(),
    ["bench", "opening"] => BattleBench.RunOpening(),
    ["content"] => ContentCheck.Print(),
    _ => 2,
};
