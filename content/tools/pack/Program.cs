/*
 * Packs the content folder into two trees; a wrong number of arguments returns 2.
 */
using Pack;

if (args is not [var content, var shipped, var server])
{
    Console.Error.WriteLine("pack <content folder> <shipped tree> <content server's tree>");
    return 2;
}
Packing.Run(content, shipped, server);
return 0;
