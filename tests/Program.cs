using Lampwarden.Tests.Drive;

// The tests themselves are run by the test runner; this is for what needs the real program.
return args switch
{
    ["drive", var script, var pictures, .. var options] => Driver.Play(script, pictures, options),
    _ => 2,
};
