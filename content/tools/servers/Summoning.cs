/*
 * Answers two requests: one for the odds and one for a draw. Both rest on the same cards, so the
 * odds shown are those drawn by. A draw pays from the bag over state.Items, adds the card's gift
 * and raises the elf's FriendValue, then reports the changes in its answer.
 */
using Google.Protobuf;
using Orlith;

namespace Servers;

/// <summary>The one draw there is: for some stardust an elf comes with a gift, and is a better friend for it.</summary>
internal sealed class Summoning(EnterData state)
{
    /// <summary>
    /// Elf must be a key of the player's ElfsMap, since Draw looks it up with an indexer that
    /// throws when it is missing.
    /// </summary>
    private sealed record Card(uint Elf, uint Gift, int Number, int Percent);

    private const uint Basin = 1;
    private const uint Stardust = 1002;
    private const long Price = 30;

    private static readonly Card[] cards =
    [
        new(Elf: 102, Gift: 2006, Number: 1, Percent: 15),
        new(Elf: 104, Gift: 2008, Number: 1, Percent: 20),
        new(Elf: 103, Gift: 2003, Number: 2, Percent: 20),
        new(Elf: 101, Gift: 2004, Number: 5, Percent: 25),
        new(Elf: 103, Gift: 2002, Number: 5, Percent: 20),
    ];

    /// <summary>
    /// A card stands here once per percent, 15 + 20 + 20 + 25 + 20 = 100 entries, so an evenly
    /// drawn index meets the odds. Elf 103 has two cards and comes in 40 of 100 draws. Must stay
    /// below cards: static fields are initialized in the order of the text, and cards would still
    /// be null.
    /// </summary>
    private static readonly Card[] deck = [.. cards.SelectMany(static card => Enumerable.Repeat(card, card.Percent))];

    private readonly Bag bag = new(state.Items);

    /// <summary>Null when the request is about something else.</summary>
    public IMessage? To(IMessage request) => request switch
    {
        C2G_DrawProbData => Odds(),
        C2G_LuckDraw draw => Draw(draw),
        _ => null,
    };

    private static G2C_DrawProbData Odds() => new()
    {
        Error = new() { Code = ErrorSign.success },
        ProbMap = { [Basin] = new() { CardList = { cards.Select(static card => new DrawProb { ItemId = card.Gift, Prob = card.Percent }) } } },
    };

    private G2C_LuckDraw Draw(C2G_LuckDraw request)
    {
        // Another basin, another kind of draw or less than 30 Stardust is refused before anything
        // changes.
        if (request is not { ActivityType: Basin, LuckDrawType: LuckDrawType.LdtOne } || !bag.Has([new(Stardust, Price)]))
            return new() { Error = new() { Code = ErrorSign.error } };
        var card = deck[Random.Shared.Next(deck.Length)];
        var changed = new ItemsData();
        bag.Change(Stardust, -Price, changed);
        bag.Change(card.Gift, card.Number, changed);
        var elf = state.Elfs.ElfsMap[card.Elf];
        elf.FriendValue++;
        return new()
        {
            Error = new() { Code = ErrorSign.success },
            ActivityType = request.ActivityType,
            ExpectActivityType = request.ExpectActivityType,
            LuckDrawType = request.LuckDrawType,
            ItemsArr = { new ItemData { CfgId = card.Gift, Num = card.Number } },
            ChangeData = new() { ItemsChange = changed, ElfsChange = new() { AddUpdata = { { card.Elf, elf } } } },
        };
    }
}
